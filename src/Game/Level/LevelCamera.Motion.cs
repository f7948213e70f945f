using System.Drawing;
using System.Numerics;
using Engine;
using TQ;

namespace QXGame;

public sealed partial class LevelCamera
{
    /// <summary>Below this difference, as a part of the scale, a zoom has reached its limit for the eye.</summary>
    const float SameScale = 5e-4f;
    const float LeastReturn = 0.1f;
    const float LeastReturnTime = 0.01f;

    /// <summary>How fast a pushed board comes to rest, per second.</summary>
    public float moveDamping = 3;

    /// <summary>Square of the speed below which it stands.</summary>
    public float moveStopThreshold = 0.1f;

    /// <summary>The part of a drag's speed that the board keeps when it is let go.</summary>
    public float moveInertia = 0.5f;

    /// <summary>The part of a zoom beyond the limits that is lost.</summary>
    public float zoomResistance = 0.35f;

    /// <summary>How fast the zoom comes back to its limits, per second.</summary>
    public float zoomSpring = 4;

    /// <summary>What remains of a drag when the board has left the view.</summary>
    public float boardOutMinResistance = 0.1f;

    /// <summary>The part of the view that the board must fill along each axis, unless it is smaller and must be seen whole.</summary>
    public float boardRatio = 0.5f;

    /// <summary>How fast a board that was pushed too far comes back, per second.</summary>
    public float moveBackSpeed = 5;

    Vector2 _velocity, _moveSpringVelocity;
    float _zoomVelocity;
    bool _zoomOutOfRange;

    /// <summary>The parts of the view that the board fills along each axis.</summary>
    public static Vector2 CalcBoardOccupyRatio(RectangleF view, RectangleF board)
    {
        var shared = RectangleF.Intersect(view, board);
        return new Vector2(shared.Width / view.Width, shared.Height / view.Height);
    }

    /// <summary>The parts that it has to fill.</summary>
    public Vector2 GetBoardOccupyLimit(RectangleF board, RectangleF view) =>
        Vector2.Min(new Vector2(boardRatio), new Vector2(board.Width / view.Width, board.Height / view.Height));

    void MoveAlongBoard(Finger finger, float seconds)
    {
        if (!_ableToMove || HasAnimation || seconds <= 0)
            return;
        var way = ApplyBoardOutResistance(GetBoardPos(finger.LastPosition) - GetBoardPos(finger.Position));
        _velocity = way / seconds * moveInertia;
        if (way == Vector2.Zero)
            return;
        MoveBy(way);
        _isCameraChanged = true;
    }

    Vector2 ApplyBoardOutResistance(Vector2 way)
    {
        var (filled, limit) = MeasureBoard(Place + way);
        return way * new Vector2(Remains(filled.X, limit.X), Remains(filled.Y, limit.Y));
    }

    /// <summary>The part of a drag that remains when the board fills too little of the view.</summary>
    float Remains(float filled, float limit)
    {
        if (filled >= limit)
            return 1;
        float lack = 1 - filled / limit;
        return 1 + lack * lack * (boardOutMinResistance - 1);
    }

    void OnZoomed(ZoomStep step)
    {
        if (step.OverCanvas || LevelContext.Instance is null || !_ableToZoom || HasAnimation)
            return;
        var before = GetBoardPos(step.Position);
        Zoom(1 / step.Factor);
        MoveBy(before - GetBoardPos(step.Position));
        TellViewChanged();
    }

    /// <param name="ratio">Above 1 to make the board smaller.</param>
    void Zoom(float ratio)
    {
        if (!_ableToZoom || HasAnimation)
            return;
        float scale = _currentGridScale / ratio, least = Framing.MinGridScaler, most = Framing.MaxGridScaler;
        _zoomOutOfRange = scale < least || scale > most;
        if (scale < least)
            scale = Math.Max(least - (least - scale) * (1 - zoomResistance), least * Operation.cameraSizeMinLimit);
        else if (scale > most)
            scale = Math.Min(most + (scale - most) * (1 - zoomResistance), most * Operation.cameraSizeMaxLimit);
        if (scale != _currentGridScale)
            CurrentGridScale = scale;
        _isCameraChanged = true;
        App.Event.DispatchEvent(GameEvent.ZoomOutInLevel);
    }

    void ApplyCameraMoveInertia(float seconds)
    {
        if (_touchState == TouchState.Drag || _velocity == Vector2.Zero)
            return;
        var way = _velocity * seconds;
        var (filled, limit) = MeasureBoard(Place + way);
        if (_velocity.LengthSquared() < moveStopThreshold || filled.X < limit.X || filled.Y < limit.Y)
        {
            _velocity = Vector2.Zero;
            return;
        }
        MoveBy(way);
        TellViewChanged();
        _velocity *= MathF.Exp(-moveDamping * seconds);
    }

    void ApplyZoomSpring(float seconds)
    {
        if (HasAnimation || !_zoomOutOfRange || _fingers.Count > 0)
            return;
        float target = Math.Clamp(_currentGridScale, Framing.MinGridScaler, Framing.MaxGridScaler);
        if (Math.Abs(target - _currentGridScale) < SameScale * target)
        {
            CurrentGridScale = target;
            _zoomVelocity = 0;
            _zoomOutOfRange = false;
            return;
        }
        CurrentGridScale = Damping.Step(_currentGridScale, target, ref _zoomVelocity, 1 / zoomSpring, seconds);
        TellViewChanged();
    }

    /// <summary>Brings back a board that fills too little of the view.</summary>
    void ApplyCameraOutSpring(float seconds)
    {
        if (HasAnimation || _touchState == TouchState.Drag || _velocity.LengthSquared() > moveStopThreshold)
            return;
        var (view, board) = (_safeViewRect, Framing.BoardRect);
        var (filled, limit) = MeasureBoard(Place);
        var lack = Vector2.Max(limit - filled, Vector2.Zero) * new Vector2(view.Width, view.Height);
        if (lack.LengthSquared() < LeastReturn * LeastReturn)
        {
            _moveSpringVelocity = Vector2.Zero;
            return;
        }
        var side = CentreOf(board) - CentreOf(view);
        var target = Place + new Vector2(MathF.CopySign(lack.X, side.X), MathF.CopySign(lack.Y, side.Y));
        Place = Damping.Step(Place, target, ref _moveSpringVelocity, Math.Max(1 / moveBackSpeed, LeastReturnTime), seconds);
        UpdateSafeViewRect();
        TellViewChanged();
    }

    void MoveBy(Vector2 way)
    {
        Place += way;
        UpdateSafeViewRect();
    }

    /// <summary>What the board would fill of the view, and what it has to, with the camera at a place.</summary>
    (Vector2 Filled, Vector2 Limit) MeasureBoard(Vector2 place)
    {
        var (view, board) = (GetSafeViewRect(place), Framing.BoardRect);
        return (CalcBoardOccupyRatio(view, board), GetBoardOccupyLimit(board, view));
    }

    static Vector2 CentreOf(RectangleF area) => new(area.X + area.Width / 2, area.Y + area.Height / 2);
}
