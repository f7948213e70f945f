using System.Numerics;

namespace TQ;

/// <summary>How a line turns at a point: on a circle that touches both legs, or as much of it as short legs leave.</summary>
readonly struct Bend
{
    const float ShortestLeg = 0.01f;

    /// <summary>From the centre to where the circle leaves the second leg, in radians.</summary>
    readonly float _end;

    /// <param name="radius">Of the line's middle.</param>
    public Bend(Vector2 before, Vector2 point, Vector2 after, float radius)
    {
        Centre = point;
        Vector2 back = before - point, on = after - point;
        float backLength = back.Length(), onLength = on.Length();
        if (backLength < ShortestLeg || onLength < ShortestLeg)
            return;
        (back, on) = (back / backLength, on / onLength);
        Turn = MathF.Atan2(on.X * back.Y - on.Y * back.X, -Vector2.Dot(on, back));
        // Where the line comes straight back it turns on the spot.
        Radius = MathF.Abs(Turn) < 3.1f ? radius : 0;
        _end = MathF.Atan2(on.Y, on.X) - MathF.CopySign(MathF.PI / 2, Turn);
        float reach = Radius * MathF.Tan(MathF.Abs(Turn) / 2);
        Centre += on * reach - Radius * Direction(_end);
        (LegBack, LegOn) = (back * MathF.Min(reach, backLength), on * MathF.Min(reach, onLength));
        if (reach > 0)
            (CutBack, CutOn) = (MathF.Max(1 - backLength / reach, 0) / 2, MathF.Max(1 - onLength / reach, 0) / 2);
    }

    public Vector2 Centre { get; }

    public float Radius { get; }

    /// <summary>In radians, counter-clockwise; 0 where the line goes straight on.</summary>
    public float Turn { get; }

    /// <summary>From the point to where the circle begins.</summary>
    public Vector2 LegBack { get; }

    /// <summary>From the point to where the circle ends.</summary>
    public Vector2 LegOn { get; }

    /// <summary>The parts of the circle, 0.5 at most, that the first and the second leg are too short for.</summary>
    public float CutBack { get; }

    /// <inheritdoc cref="CutBack"/>
    public float CutOn { get; }

    /// <summary>A place on the circle, from 0 at its end to 1 at its begin.</summary>
    public Vector2 At(float partBack) => Centre + Radius * Direction(AngleAt(partBack));

    /// <summary>The direction there from the centre, in radians.</summary>
    public float AngleAt(float partBack) => _end - Turn * partBack;

    static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
}
