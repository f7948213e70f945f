using System.Numerics;
using Engine;

namespace TQ;

/// <summary>
/// A thick line of meshes: a square stretched along each leg, slices of a disc around each bend, and a disc at the tail. The head's
/// end is flat, for the head to cover. Bends whose inside is round, too, are strokes.
/// </summary>
public sealed class MeshThickLine() : ThickLine(leastChange: 0.01f)
{
    /// <summary>What a corner piece covers, in radians.</summary>
    const float Slice = MathF.PI / 4;

    /// <summary>Of which a stroke around a bend is made.</summary>
    const int Steps = 24;

    private protected override void Build()
    {
        float radius = MathF.Max(CornerRadius - Thickness / 2, 0);
        Vector2 begin = Points[0], tail = Points[^1];
        for (int i = 1; i < Points.Length - 1; i++)
        {
            var bend = new Bend(Points[i - 1], Points[i], Points[i + 1], MathF.Min(radius, MathF.Max(WidestAt(i), Thickness / 2)));
            PlaceStraight(begin, Points[i] + bend.LegBack);
            // Slices reach to the middle of their bend, so that a wide one would have its inside filled.
            if (bend.Radius > Thickness / 2)
                PlaceStroke(bend);
            else
                PlaceCorner(bend);
            begin = Points[i] + bend.LegOn;
            // A last leg too short for its bend ends on it.
            tail = bend.CutOn > 0 ? bend.At(bend.CutOn) : Points[^1];
        }
        PlaceStraight(begin, Points[^1]);
        Place(LinePiece.Tail, tail, 0, new Vector2(Thickness));
    }

    /// <summary>The radius of a bend that leaves the next ones their half of the legs between.</summary>
    float WidestAt(int point)
    {
        Vector2 back = Points[point - 1] - Points[point], on = Points[point + 1] - Points[point];
        float room = MathF.Min(point > 1 ? back.Length() : float.MaxValue, point < Points.Length - 2 ? on.Length() : float.MaxValue) / 2;
        // Half the angle between the legs.
        float half = MathF.Acos(Math.Clamp(Vector2.Dot(back, on) / (back.Length() * on.Length()), -1, 1)) / 2;
        return room * MathF.Tan(half);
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

    void PlaceStroke(in Bend bend)
    {
        Span<Vector2> way = stackalloc Vector2[Steps + 1];
        for (int i = 0; i <= Steps; i++)
            way[i] = bend.At(float.Lerp(1 - bend.CutBack, bend.CutOn, i / (float)Steps));
        var stroke = (LineRenderer)Take(LinePiece.Stroke);
        stroke.Width = Thickness;
        stroke.SetPoints(way);
    }

    void Place(LinePiece kind, Vector2 place, float radians, Vector2 scale)
    {
        var node = Take(kind).Node;
        node.LocalPosition = new Vector3(place, 0);
        node.LocalAngle = float.RadiansToDegrees(radians);
        node.LocalScale = scale;
    }
}
