using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace TQ;

/// <summary>A thick line of one stroke from point to point.</summary>
public sealed class LineRendererThickLine() : ThickLine(leastChange: 1e-6f)
{
    const float LeastRadius = 0.01f;

    /// <summary>Points that round a corner, besides where the rounding begins and ends.</summary>
    public int arcSegCount = 5;

    /// <summary>Rounds right angles; others stay sharp.</summary>
    public bool fakeRoundCorners = true;

    readonly List<Vector2> _rounded = [];

    private protected override void Build()
    {
        var way = Points;
        if (fakeRoundCorners)
        {
            Round(way);
            way = CollectionsMarshal.AsSpan(_rounded);
        }
        for (int i = 1; i < way.Length; i++)
        {
            var stroke = (LineRenderer)Take(LinePiece.Stroke);
            stroke.Width = Thickness;
            stroke.SetPoints(way[(i - 1)..(i + 1)]);
        }
    }

    void Round(ReadOnlySpan<Vector2> points)
    {
        _rounded.Clear();
        _rounded.Add(points[0]);
        for (int i = 1; i < points.Length - 1; i++)
        {
            var bend = new Bend(points[i - 1], points[i], points[i + 1], Thickness / 2);
            bool isRight = MathF.Abs(MathF.Cos(bend.Turn)) <= 0.01f;
            if (isRight && Thickness / 2 >= LeastRadius && bend is { CutBack: 0, CutOn: 0 })
            {
                for (int j = 0; j <= arcSegCount + 1; j++)
                    _rounded.Add(bend.At(1 - j / (arcSegCount + 1f)));
            }
            else
            {
                _rounded.Add(points[i]);
            }
        }
        _rounded.Add(points[^1]);
    }
}
