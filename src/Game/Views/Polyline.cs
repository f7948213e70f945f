using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>Measures and cuts lines of straight pieces, and puts heads on them.</summary>
public static class Polyline
{
    public static float Length(ReadOnlySpan<Vector2> points)
    {
        float length = 0;
        for (int i = 1; i < points.Length; i++)
            length += Vector2.Distance(points[i - 1], points[i]);
        return length;
    }

    /// <summary>Replaces what the piece holds by the part between two distances from the line's begin; empty when there is none.</summary>
    public static void Cut(ReadOnlySpan<Vector2> points, float from, float to, List<Vector2> piece)
    {
        piece.Clear();
        for (int i = 1; to > Math.Max(from, 0) && i < points.Length; i++)
        {
            float length = Vector2.Distance(points[i - 1], points[i]);
            if (length > from)
            {
                if (piece.Count == 0)
                    piece.Add(Vector2.Lerp(points[i - 1], points[i], Math.Max(from / length, 0)));
                piece.Add(Vector2.Lerp(points[i - 1], points[i], Math.Min(to / length, 1)));
            }
            from -= length;
            to -= length;
        }
    }

    /// <summary>Puts an arrow's head, which points up by itself, on the end of a line.</summary>
    /// <param name="before">The line's point next to that end.</param>
    public static void PutHead(Node head, Vector2 end, Vector2 before)
    {
        var direction = end - before;
        head.LocalPosition = new Vector3(end, 0);
        head.LocalAngle = direction.Length() > 1e-5f ? float.RadiansToDegrees(MathF.Atan2(-direction.X, direction.Y)) : 0;
    }
}
