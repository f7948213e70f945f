using System.Numerics;

namespace TQ;

/// <summary>
/// A thick line of meshes: a square stretched along each leg, slices of a disc around each bend, and a disc at the tail. The head's
/// end is flat, for the head to cover.
/// </summary>
public sealed class MeshThickLine() : ThickLine(leastChange: 0.01f)
{
    /// <summary>What a corner piece covers, in radians.</summary>
    const float Slice = MathF.PI / 4;

    private protected override void Build()
    {
        // Slices reach to the middle of their bend: a wider one than this would have its inside filled.
        float radius = Math.Clamp(CornerRadius, Thickness / 2, Thickness) - Thickness / 2;
        Vector2 begin = Points[0], tail = Points[^1];
        for (int i = 1; i < Points.Length - 1; i++)
        {
            var bend = new Bend(Points[i - 1], Points[i], Points[i + 1], radius);
            PlaceStraight(begin, Points[i] + bend.LegBack);
            PlaceCorner(bend);
            begin = Points[i] + bend.LegOn;
            // A last leg too short for its bend ends on it.
            tail = bend.CutOn > 0 ? bend.At(bend.CutOn) : Points[^1];
        }
        PlaceStraight(begin, Points[^1]);
        Place(LinePiece.Tail, tail, 0, new Vector2(Thickness));
    }

    void PlaceStraight(Vector2 begin, Vector2 end)
    {
        var way = end - begin;
        Place(LinePiece.Straight, (begin + end) / 2, MathF.Atan2(way.Y, way.X), new Vector2(way.Length(), Thickness));
    }

    /// <summary>Covers the circle from its end back to its begin, as far as the legs reach.</summary>
    void PlaceCorner(in Bend bend)
    {
        float covered = MathF.Abs(bend.Turn) * (1 - bend.CutBack - bend.CutOn);
        // A right angle takes two slices, however it is rounded.
        int count = (int)MathF.Ceiling(covered / Slice - 0.001f);
        for (int i = 0; i < count; i++)
        {
            // Slices reach counter-clockwise from their angle.
            float way = bend.Turn > 0 ? -(i + 1) * Slice : i * Slice;
            Place(LinePiece.Corner, bend.Centre, bend.AngleAt(bend.CutOn) + way, new Vector2(bend.Radius + Thickness / 2));
        }
    }

    void Place(LinePiece kind, Vector2 place, float radians, Vector2 scale)
    {
        var node = Take(kind).Node;
        node.LocalPosition = new Vector3(place, 0);
        node.LocalAngle = float.RadiansToDegrees(radians);
        node.LocalScale = scale;
    }
}
