using System.Numerics;

namespace TQ;

/// <summary>A way through space that begins at a point and never ends.</summary>
/// <param name="Direction">Of length 1.</param>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Where it meets a plane; null when it runs beside it or away from it.</summary>
    public Vector3? Meet(Plane plane)
    {
        float distance = -Plane.DotCoordinate(plane, Origin) / Vector3.Dot(plane.Normal, Direction);
        return distance >= 0 && float.IsFinite(distance) ? Origin + distance * Direction : null;
    }

    /// <summary>How far it is to a ball; null when the ray passes it by or begins behind it.</summary>
    public float? Reach(Vector3 centre, float radius)
    {
        float middle = Vector3.Dot(centre - Origin, Direction);
        float half = radius * radius - Vector3.DistanceSquared(centre, Origin + middle * Direction);
        return half >= 0 && middle + MathF.Sqrt(half) >= 0 ? MathF.Max(middle - MathF.Sqrt(half), 0) : null;
    }
}
