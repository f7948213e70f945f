using System.Numerics;

namespace Levels;

public enum CornerMode
{
    Bezier,
    CircleArc,
}

/// <summary>Rounds the inner corners of a line.</summary>
public static class PathSmoother
{
    /// <summary>Refills <paramref name="path"/>; with fewer than two points it ends empty. The first and last point stay exact.</summary>
    /// <param name="lineWidth">The least radius, as far as the neighbouring edges have room for it.</param>
    /// <param name="cornerRadius">How far before and after a corner the rounding begins and ends; at most half an edge. 0 keeps corners sharp.</param>
    /// <param name="arcSamples">Points a corner.</param>
    public static void SmoothPath(List<Vector2> path, IReadOnlyList<Vector2>? points, float lineWidth, float cornerRadius, int arcSamples, CornerMode mode)
    {
        path.Clear();
        if (points is not { Count: >= 2 })
            return;

        path.Add(points[0]);
        for (int i = 1; i < points.Count - 1; i++)
        {
            if (TryRound(points[i - 1], points[i], points[i + 1], cornerRadius, lineWidth, out var corner))
                AddCorner(path, corner, Math.Max(arcSamples, 1), mode);
            else
                AddToPath(path, points[i]);
        }

        AddToPath(path, points[^1]);
    }

    /// <summary>The point at fraction t on the shorter arc around a centre.</summary>
    public static Vector2 EvalCircleArc(Vector2 center, Vector2 from, Vector2 to, float radius, float t)
    {
        Vector2 a = Unit(from - center), b = Unit(to - center);
        float angle = MathF.Atan2(a.X * b.Y - a.Y * b.X, Vector2.Dot(a, b)) * t;
        var (sin, cos) = MathF.SinCos(angle);
        return center + new Vector2(a.X * cos - a.Y * sin, a.X * sin + a.Y * cos) * radius;
    }

    public static Vector2 EvalQuadBezier(Vector2 from, Vector2 control, Vector2 to, float t) =>
        (1 - t) * (1 - t) * from + 2 * (1 - t) * t * control + t * t * to;

    /// <summary>Leaves out a point that lies on the last one.</summary>
    public static void AddToPath(List<Vector2> path, Vector2 point)
    {
        if (path.Count == 0 || Vector2.DistanceSquared(path[^1], point) > 1e-8f)
            path.Add(point);
    }

    static void AddCorner(List<Vector2> path, in Corner corner, int samples, CornerMode mode)
    {
        AddToPath(path, corner.Start);
        for (int k = 1; k <= samples; k++)
        {
            float t = k / (float)samples;
            AddToPath(path, mode == CornerMode.CircleArc
                ? EvalCircleArc(corner.Center, corner.Start, corner.End, corner.Radius, t)
                : EvalQuadBezier(corner.Start, corner.Point, corner.End, t));
        }
    }

    static bool TryRound(Vector2 before, Vector2 point, Vector2 after, float cornerRadius, float minRadius, out Corner corner)
    {
        corner = default;
        Vector2 incoming = point - before, outgoing = after - point;
        float inLength = incoming.Length(), outLength = outgoing.Length();
        if (cornerRadius <= 0 || inLength < 1e-6f || outLength < 1e-6f)
            return false;

        incoming /= inLength;
        outgoing /= outLength;
        float turn = MathF.Acos(Math.Clamp(Vector2.Dot(incoming, outgoing), -1, 1));
        if (float.RadiansToDegrees(turn) is < 0.5f or > 179.5f)
            return false;

        float room = Math.Min(inLength, outLength) / 2;
        float trim = Math.Min(cornerRadius, room);
        float radius = trim / MathF.Tan(turn / 2);
        if (radius < minRadius)
        {
            radius = Math.Min(minRadius, room / MathF.Tan(turn / 2));
            trim = radius * MathF.Tan(turn / 2);
        }

        if (trim <= 1e-6f)
            return false;

        var center = point + trim / MathF.Sin(turn / 2) * Unit(outgoing - incoming);
        corner = new Corner(point, point - trim * incoming, point + trim * outgoing, center, radius);
        return true;
    }

    static Vector2 Unit(Vector2 vector) => vector.Length() > 1e-5f ? Vector2.Normalize(vector) : Vector2.Zero;

    readonly record struct Corner(Vector2 Point, Vector2 Start, Vector2 End, Vector2 Center, float Radius);
}
