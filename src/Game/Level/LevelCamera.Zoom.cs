using System.Numerics;
using Engine;

namespace QXGame;

public sealed partial class LevelCamera
{
    /// <summary>Below this difference, as a part of the scale, two zooms are one for the eye.</summary>
    const float SameScale = 5e-4f;

    /// <summary>How fast the board follows the wheel, per second.</summary>
    const float WheelSpeed = 25;

    /// <summary>The part of a zoom beyond the limits that is lost.</summary>
    public float zoomResistance = 0.35f;

    /// <summary>How fast the zoom comes back to its limits, per second.</summary>
    public float zoomSpring = 4;

    float _zoomVelocity;
    bool _zoomOutOfRange;

    /// <summary>The scale that wheel or trackpad ask for; 0 once it is reached.</summary>
    float _wheelScale;

    /// <summary>The point of the screen under which the board stands still while it is zoomed; null for the middle.</summary>
    Vector2? _zoomPoint;

    /// <summary>Two fingers on the glass have changed their distance.</summary>
    /// <param name="ratio">Above 1 when they close and the board gets smaller.</param>
    void Pinch(float ratio)
    {
        if (!_ableToZoom || HasAnimation)
            return;
        (_zoomPoint, _wheelScale) = (null, 0);
        ZoomTo(Limit(_currentGridScale / ratio));
        _isCameraChanged = true;
        GameEvent.ZoomOutInLevel.Raise();
    }

    /// <summary>Wheel or trackpad; the board follows within a few frames.</summary>
    void OnZoomed(ZoomStep step)
    {
        if (step.OverCanvas || LevelContext.Instance is null || !_ableToZoom || HasAnimation)
            return;
        _zoomPoint = step.Position;
        _wheelScale = Limit((_wheelScale > 0 ? _wheelScale : _currentGridScale) * step.Factor);
        GameEvent.ZoomOutInLevel.Raise();
    }

    /// <summary>What becomes of a wanted scale: beyond the level's limits it grows less and less, up to a limit of its own.</summary>
    float Limit(float scale)
    {
        float least = Framing.MinGridScaler, most = Framing.MaxGridScaler;
        _zoomOutOfRange = scale < least || scale > most;
        if (scale < least)
            return Math.Max(least - (least - scale) * (1 - zoomResistance), least * Operation.cameraSizeMinLimit);
        if (scale > most)
            return Math.Min(most + (scale - most) * (1 - zoomResistance), most * Operation.cameraSizeMaxLimit);
        return scale;
    }

    void FollowWheel(float seconds)
    {
        if (_wheelScale == 0)
            return;
        if (HasAnimation)
        {
            _wheelScale = 0;
            return;
        }
        float wanted = _wheelScale, rest = MathF.Pow(_currentGridScale / wanted, MathF.Exp(-WheelSpeed * seconds));
        if (Math.Abs(rest - 1) < SameScale)
            (_wheelScale, rest) = (0, 1);
        ZoomTo(wanted * rest);
        TellViewChanged();
    }

    void ApplyZoomSpring(float seconds)
    {
        if (HasAnimation || !_zoomOutOfRange || _wheelScale > 0 || _fingers.Count > 0)
        {
            _zoomVelocity = 0;
            return;
        }
        float target = Math.Clamp(_currentGridScale, Framing.MinGridScaler, Framing.MaxGridScaler);
        if (Math.Abs(target - _currentGridScale) < SameScale * target)
        {
            ZoomTo(target);
            _zoomVelocity = 0;
            _zoomOutOfRange = false;
            return;
        }
        ZoomTo(Damping.Step(_currentGridScale, target, ref _zoomVelocity, 1 / zoomSpring, seconds));
        TellViewChanged();
    }

    /// <summary>Zooms around the still point, but never pushes the board too far out with that.</summary>
    void ZoomTo(float scale)
    {
        if (scale == _currentGridScale)
            return;
        if (_zoomPoint is not { } still)
        {
            CurrentGridScale = scale;
            return;
        }
        var before = GetBoardPos(still);
        bool wasHome = IsHome(GetWayBack(_safeViewRect));
        CurrentGridScale = scale;
        MoveBy(before - GetBoardPos(still));
        if (wasHome)
            MoveBy(GetWayBack(_safeViewRect));
    }
}
