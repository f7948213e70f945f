using System.Numerics;

namespace Engine;

/// <summary>
/// Lets the player move a content that is larger than the view, with the wheel too. It glides on and gives softly at its ends.
/// The content hangs below the viewport, which is the view's own rectangle when none is named.
/// </summary>
public sealed class ScrollView : Component, IDrag, IDragPrepare, IDragBegin, IDragEnd, IWheel
{
    /// <summary>Part of the speed that is left after a second of gliding.</summary>
    const float Glide = 0.135f;

    /// <summary>Slower than this is at rest.</summary>
    const float Rest = 10;

    /// <summary>How fast a content that was pulled too far comes back, per second.</summary>
    const float Return = 14;

    public Rect content = null!;
    [Optional] public Rect? viewport;
    public bool horizontal;
    public bool vertical = true;

    int? _finger;
    Vector2 _velocity, _swing, _pulled, _begin;
    (Vector2 Offset, float Pull, Action? Arrived)? _goal;

    /// <summary>The player lets the content go, at this speed. Comes before it glides on, and for every drag, whatever ends it.</summary>
    public event Action<Vector2>? DragEnded;

    /// <summary>Once a frame, after the time for the content to move.</summary>
    internal event Action? Moved;

    /// <summary>0 shows the content's begin (left, top), 1 its end.</summary>
    public Vector2 Place
    {
        get
        {
            var (offset, range) = (Offset, Range);
            return new Vector2(GetPart(offset.X, range.X), GetPart(offset.Y, range.Y));
        }
        set => Offset = value * Range;
    }

    /// <summary>How many units of the content lie before the view: left of it, and above. What is set is kept between the ends.</summary>
    public Vector2 Offset
    {
        get
        {
            var (low, high) = GetGaps();
            return new Vector2(low.X, high.Y);
        }
        set
        {
            Stop();
            Move(GetWay(Clamp(value)));
        }
    }

    /// <summary>Units a second that the content moves by itself.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set
        {
            Stop();
            _velocity = Allow(value);
        }
    }

    public bool IsDragged => _finger is not null;

    /// <summary>On its way to where <see cref="GlideTo"/> sends it.</summary>
    internal bool IsGuided => _goal is not null;

    /// <summary>Units for a notch of the wheel.</summary>
    internal float WheelStep { get; set; } = 160;

    internal Vector2 ViewSize => new(View.Width, View.Height);

    /// <summary>The largest offset.</summary>
    internal Vector2 Range
    {
        get
        {
            var (low, high) = GetGaps();
            return Vector2.Max(low + high, Vector2.Zero);
        }
    }

    /// <summary>The offset at which the content would stand still if it had no ends.</summary>
    internal Vector2 RestingOffset => Offset + _velocity * new Vector2(1, -1) / MathF.Log(Glide);

    Rect View => viewport ?? Node.Rect!;

    /// <summary>Lets the content come softly to an offset, from the speed that it has, unless the player or another call moves it.</summary>
    /// <param name="pull">The larger, the sooner it is there: after about 10 / pull seconds.</param>
    /// <param name="arrived">Called only when it gets there.</param>
    public void GlideTo(Vector2 offset, float pull = 12, Action? arrived = null) => _goal = (offset, pull, arrived);

    /// <summary>Glides no further than it takes to show a part of the content.</summary>
    internal void Reveal(Rect part)
    {
        var (low, high) = GetGaps(part);
        (low, high) = (Vector2.Max(low, Vector2.Zero), Vector2.Max(high, Vector2.Zero));
        GlideTo(Offset + (high - low) * new Vector2(1, -1));
    }

    /// <summary>The nearest offset between the ends.</summary>
    internal Vector2 Clamp(Vector2 offset) => Vector2.Clamp(offset, Vector2.Zero, Range);

    void IDragPrepare.OnDragPrepare(PointerEvent e) => _velocity = Vector2.Zero;

    void IDragBegin.OnDragBegin(PointerEvent e)
    {
        _finger ??= e.Finger;
        if (_finger != e.Finger)
            return;
        Stop();
        _swing = Vector2.Zero;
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
        Move(step * new Vector2(GetGrip(excess.X, step.X, ViewSize.X), GetGrip(excess.Y, step.Y, ViewSize.Y)));
        _swing += step;
    }

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        if (_finger == e.Finger)
            EndDrag();
    }

    void IWheel.OnWheel(float notches)
    {
        Stop();
        Move(Allow(vertical ? new Vector2(0, -notches * WheelStep) : new Vector2(notches * WheelStep, 0)));
        Move(-GetExcess());
    }

    protected internal override void OnDisable()
    {
        _velocity = Vector2.Zero;
        if (IsDragged)
            EndDrag();
    }

    protected internal override void OnLateUpdate()
    {
        if (!content.IsAlive())
            return;
        if (IsDragged)
            FollowSpeed();
        else if (_goal is var (offset, pull, arrived))
            Approach(GetWay(Clamp(offset)), pull, arrived);
        else
            GlideOn();
        Moved?.Invoke();
    }

    void EndDrag()
    {
        _finger = null;
        Isolated.Raise(DragEnded, _velocity);
    }

    void FollowSpeed()
    {
        if (Clock.Delta > 0)
            _velocity = Vector2.Lerp(_velocity, _swing / Clock.Delta, 0.4f);
        _swing = Vector2.Zero;
    }

    void GlideOn()
    {
        var excess = GetExcess();
        if (_velocity == Vector2.Zero && excess == Vector2.Zero)
            return;
        _velocity *= MathF.Pow(Glide, Clock.Delta);
        if (_velocity.Length() < Rest)
            _velocity = Vector2.Zero;
        Move(_velocity * Clock.Delta + new Vector2(Settle(0, excess.X), Settle(1, excess.Y)));
    }

    /// <summary>Moves like a spring that just does not swing, exact for any length of a frame.</summary>
    void Approach(Vector2 way, float pull, Action? arrived)
    {
        float time = Clock.Delta, left = MathF.Exp(-pull * time);
        var push = _velocity - pull * way;
        var missing = (push * time - way) * -left;
        _velocity = (_velocity - pull * time * push) * left;
        if (missing.Length() > 0.5f || _velocity.Length() > Rest)
        {
            Move(way - missing);
            return;
        }
        Move(way);
        Stop();
        Isolated.Raise(arrived);
    }

    void Stop() => (_velocity, _goal) = (Vector2.Zero, null);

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

    (Vector2 Low, Vector2 High) GetGaps() => GetGaps(content);

    /// <summary>How far a part's lower left and upper right corners stand outside the view's; inside is negative.</summary>
    (Vector2 Low, Vector2 High) GetGaps(Rect part)
    {
        var (inner, outer) = (part.Area, View.Area);
        var low = View.Node.PointFromWorld(part.Node.PointToWorld(new Vector2(inner.Left, inner.Top)));
        var high = View.Node.PointFromWorld(part.Node.PointToWorld(new Vector2(inner.Right, inner.Bottom)));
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

    /// <summary>What the content has to move to come to an offset.</summary>
    Vector2 GetWay(Vector2 offset) => Allow((Offset - offset) * new Vector2(1, -1));

    static float GetPart(float offset, float range) => range <= 0 ? 0 : Math.Clamp(offset / range, 0, 1);

    static float GetGrip(float excess, float step, float size)
    {
        if (excess * step <= 0)
            return 1;
        float free = 1 - MathF.Min(MathF.Abs(excess) / MathF.Max(size * 0.5f, 1), 1);
        return 0.55f * free * free;
    }
}
