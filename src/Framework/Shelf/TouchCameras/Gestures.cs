using System.Numerics;
using Engine;

namespace TQ;

/// <summary>What the fingers do together that did not go down on a canvas.</summary>
public sealed class Gestures : Singleton<Gestures>
{
    const double LongestTap = 0.3;

    /// <summary>In virtual pixels.</summary>
    const float FarthestTap = 25;

    (Finger? Finger, Vector2 Place, double Time) _begin;
    (float Scale, float Notches, long Frame) _wheel = (1, 0, 0);

    public Gestures()
    {
        Input.FingerDown += Begin;
        Input.FingerUp += End;
        Input.Zoomed += Zoom;
    }

    /// <summary>A finger went down alone, and soon up again in the same place.</summary>
    public event Action<Finger>? Tapped;

    /// <summary>In the order in which they went down.</summary>
    public Finger[] Fingers => [.. Input.Fingers.Where(static finger => !finger.OverCanvas)];

    /// <summary>How much the fingers have parted in this frame, or the wheel was turned; below 1 when they close.</summary>
    public float PinchScale => Wheel.Scale / Input.PinchRatio;

    /// <summary>How far the wheel was turned in this frame, away from the player.</summary>
    public float Notches => Wheel.Notches;

    /// <summary>How far the first two fingers have turned about each other in this frame, in degrees, counter-clockwise.</summary>
    public float Twist
    {
        get
        {
            if (Fingers is not [var one, var other, ..])
                return 0;
            Vector2 before = other.LastPosition - one.LastPosition, now = other.Position - one.Position;
            return float.RadiansToDegrees(MathF.Atan2(before.X * now.Y - before.Y * now.X, Vector2.Dot(before, now)));
        }
    }

    (float Scale, float Notches, long Frame) Wheel => _wheel.Frame == Clock.Frame ? _wheel : (1, 0, Clock.Frame);

    void Begin(Finger finger) => _begin = (Fingers is [var only] && only == finger ? finger : null, finger.Position, RealClock.Now);

    void End(Finger finger)
    {
        if (finger == _begin.Finger && !finger.WasCancelled
            && RealClock.Now - _begin.Time <= LongestTap && Vector2.Distance(_begin.Place, finger.Position) <= FarthestTap)
            Isolated.Raise(Tapped, finger);
    }

    void Zoom(ZoomStep step)
    {
        if (!step.OverCanvas)
            _wheel = (Wheel.Scale * step.Factor, Wheel.Notches + step.Notches, Clock.Frame);
    }
}
