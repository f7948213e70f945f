using System.Drawing;
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A closed convex outline, filled and rounded by a stroke. In templates: "0 -0.43, 0.26 0.07, -0.26 0.07 / 0.14".</summary>
public sealed class Shape
{
    public Shape(ReadOnlySpan<Vector2> corners, float stroke = 0)
    {
        Corners = corners.ToArray();
        Stroke = stroke;
        Vector2 low = corners[0], high = low;
        foreach (var corner in corners)
            (low, high) = (Vector2.Min(low, corner), Vector2.Max(high, corner));
        Bounds = RectangleF.Inflate(new RectangleF(low.X, low.Y, high.X - low.X, high.Y - low.Y), stroke / 2, stroke / 2);
    }

    public Vector2[] Corners { get; }

    /// <summary>Width of the stroke around the corners; half of it lies outside of them.</summary>
    public float Stroke { get; }

    public RectangleF Bounds { get; }

    /// <exception cref="FormatException">The text is not "x y, x y, x y" with at least three corners, and maybe "/ stroke".</exception>
    public static Shape Parse(string text)
    {
        var halves = text.Split('/');
        var corners = halves[0].Split(',').Select(corner => ParseCorner(corner, text)).ToArray();
        if (halves.Length > 2 || corners.Length < 3)
            throw Fault(text);
        return new Shape(corners, halves.Length == 1 ? 0 : ParseNumber(halves[1], text));
    }

    static Vector2 ParseCorner(string corner, string text)
    {
        var parts = corner.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 2 ? new Vector2(ParseNumber(parts[0], text), ParseNumber(parts[1], text)) : throw Fault(text);
    }

    static float ParseNumber(string number, string text) =>
        float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : throw Fault(text);

    static FormatException Fault(string text) => new($"'{text}' is no shape: write at least three corners 'x y, x y, x y', then maybe '/ stroke'");
}
