using System.Numerics;

namespace Engine;

/// <summary>
/// Lets the player move a content that is larger than the view, with the wheel too. It glides on and gives softly at its ends.
/// The content hangs below the viewport, which is the view's own rectangle when none is named.
/// </summary>
public sealed class ScrollView : Component, IDrag, IDragPrepare, IDragBegin, IDragEnd, IWheel
{
    const float WheelStep = 160;

    /// <summary>Part of the speed that is left after a second of gliding.</summary>
    const float Glide = 0.135f;

    /// <summary>How fast a content that was pulled too far comes back, per second.</summary>
    const float Return = 14;

    public Rect content = null!;
    [Optional] public Rect? viewport;
    public bool horizontal;
    public bool vertical = true;

    int? _finger;
    Vector2 _velocity, _swing, _pulled, _begin;

    /// <summary>0 shows the content's begin (left, top), 1 its end.</summary>
    public Vector2 Place
    {
        get
        {
            var (low, high) = GetGaps();
            return new Vector2(GetPart(low.X, high.X), GetPart(high.Y, low.Y));
        }
        set
        {
            var (low, high) = GetGaps();
            _velocity = Vector2.Zero;
            Move(Allow(new Vector2(GetWay(low.X, high.X, value.X), -GetWay(high.Y, low.Y, value.Y))));
        }
    }

    /// <summary>Units a second that the content moves by itself.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set => _velocity = Allow(value);
    }

    Rect View => viewport ?? Node.Rect!;

    void IDragPrepare.OnDragPrepare(PointerEvent e) => _velocity = Vector2.Zero;

    void IDragBegin.OnDragBegin(PointerEvent e)
    {
        _finger ??= e.Finger;
        if (_finger != e.Finger)
            return;
        // The way to the threshold is not made up for, so that the content does not jump.
        _begin = View.FromScreen(e.Position - e.Delta);
        _pulled = Vector2.Zero;
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (_finger != e.Finger)
            return;
        var place = View.FromScreen(e.Position) - _begin;
        var step = Allow(place - _pulled);
        _pulled = place;
        var excess = GetExcess();
        // Beyond an end the content follows less and less.
        var size = new Vector2(View.Width, View.Height);
        Move(step * new Vector2(GetGrip(excess.X, step.X, size.X), GetGrip(excess.Y, step.Y, size.Y)));
        _swing += step;
    }

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        if (_finger == e.Finger)
            _finger = null;
    }

    void IWheel.OnWheel(float notches)
    {
        _velocity = Vector2.Zero;
        Move(Allow(vertical ? new Vector2(0, -notches * WheelStep) : new Vector2(notches * WheelStep, 0)));
        Move(-GetExcess());
    }

    protected internal override void OnDisable() => (_finger, _velocity) = (null, Vector2.Zero);

    protected internal override void OnLateUpdate()
    {
        if (_finger is not null)
        {
            if (Clock.Delta > 0)
                _velocity = Vector2.Lerp(_velocity, _swing / Clock.Delta, 0.4f);
            _swing = Vector2.Zero;
            return;
        }
        if (!content.IsAlive())
            return;
        var excess = GetExcess();
        if (_velocity == Vector2.Zero && excess == Vector2.Zero)
            return;
        _velocity *= MathF.Pow(Glide, Clock.Delta);
        if (_velocity.Length() < 10)
            _velocity = Vector2.Zero;
        Move(_velocity * Clock.Delta + new Vector2(Settle(0, excess.X), Settle(1, excess.Y)));
    }

    /// <summary>Takes the speed out of a content that is too far, and gives its step back.</summary>
    float Settle(int axis, float excess)
    {
        if (excess == 0)
            return 0;
        _velocity[axis] *= MathF.Exp(-Return * Clock.Delta);
        return MathF.Abs(excess) < 0.5f ? -excess : -excess * (1 - MathF.Exp(-Return * Clock.Delta));
    }

    void Move(Vector2 way)
    {
        if (way != Vector2.Zero)
            content.AnchoredPosition += way;
    }

    Vector2 Allow(Vector2 way) => new(horizontal ? way.X : 0, vertical ? way.Y : 0);

    /// <summary>How far the content's lower left and upper right corners stand outside the view's; inside is negative.</summary>
    (Vector2 Low, Vector2 High) GetGaps()
    {
        var (inner, outer) = (content.Area, View.Area);
        var low = View.Node.PointFromWorld(content.Node.PointToWorld(new Vector2(inner.Left, inner.Top)));
        var high = View.Node.PointFromWorld(content.Node.PointToWorld(new Vector2(inner.Right, inner.Bottom)));
        return (new Vector2(outer.Left, outer.Top) - low, high - new Vector2(outer.Right, outer.Bottom));
    }

    /// <summary>How far the content is from where it may rest; a small content rests at its begin.</summary>
    Vector2 GetExcess()
    {
        var (low, high) = GetGaps();
        return Allow(new Vector2(GetExcess(low.X, high.X), -GetExcess(high.Y, low.Y)));
    }

    /// <summary>Along one axis, from how far the content reaches out of the view at its begin and at its end.</summary>
    static float GetExcess(float atBegin, float atEnd)
    {
        float excess = atBegin < 0 || atBegin + atEnd <= 0 ? -atBegin : MathF.Min(atEnd, 0);
        return MathF.Abs(excess) < 0.01f ? 0 : excess;
    }

    static float GetPart(float atBegin, float atEnd) => atBegin + atEnd <= 0 ? 0 : Math.Clamp(atBegin / (atBegin + atEnd), 0, 1);

    static float GetWay(float atBegin, float atEnd, float part) => atBegin - MathF.Max(atBegin + atEnd, 0) * Math.Clamp(part, 0, 1);

    static float GetGrip(float excess, float step, float size)
    {
        if (excess * step <= 0)
            return 1;
        float free = 1 - MathF.Min(MathF.Abs(excess) / MathF.Max(size * 0.5f, 1), 1);
        return 0.55f * free * free;
    }
}
