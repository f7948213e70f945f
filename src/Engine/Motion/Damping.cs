using System.Numerics;

namespace Engine;

/// <summary>Leads a value to a target as a critically damped spring would: fast at first, then softly, never past it.</summary>
public static class Damping
{
    /// <param name="velocity">Kept by the caller from step to step; 0 at rest.</param>
    /// <param name="time">About the seconds that the whole way takes.</param>
    public static float Step(float current, float target, ref float velocity, float time, float seconds)
    {
        if (seconds <= 0)
            return current;
        float rate = 2 / time, x = rate * seconds;
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float way = current - target;
        float push = (velocity + rate * way) * seconds;
        float next = target + (way + push) * decay;
        velocity = (velocity - rate * push) * decay;
        if (way * (next - target) >= 0)
            return next;
        velocity = 0;
        return target;
    }

    /// <inheritdoc cref="Step(float, float, ref float, float, float)"/>
    public static Vector2 Step(Vector2 current, Vector2 target, ref Vector2 velocity, float time, float seconds) => new(
        Step(current.X, target.X, ref velocity.X, time, seconds),
        Step(current.Y, target.Y, ref velocity.Y, time, seconds));
}
