using System.Numerics;

namespace Engine;

/// <summary>How a text is set.</summary>
/// <param name="Box">The rectangle to write in. A width of 0 or less means no limit.</param>
/// <param name="LeastSize">Above 0 the text shrinks down to this size until it fits.</param>
/// <param name="ShowsBegin">What is too long for the rectangle sticks out at its end only, however it is aligned.</param>
readonly record struct TextStyle(
    float Size, float LeastSize, TextAlign Align, float LetterSpacing, float LineSpacing, bool Wraps, Vector2 Box, bool ShowsBegin);

/// <summary>A text broken into lines, each on its place in the rectangle.</summary>
sealed class TextLines
{
    public TextLines(ShapedText text, TextStyle style)
    {
        Text = text;
        Style = style;
        Size = FindSize(text, style);
        var lines = Break(text, style, Size, out _);
        float pitch = GetPitch(style, Size);
        float start = ((int)style.Align / 3) switch
        {
            0 => Fonts.Ascent * Size,
            1 => (style.Box.Y + Fonts.Capital * Size - pitch * (lines.Count - 1)) / 2,
            _ => style.Box.Y - Fonts.Descent * Size - pitch * (lines.Count - 1),
        };
        if (style.ShowsBegin)
            start = MathF.Max(start, Fonts.Capital * Size);
        for (int i = 0; i < lines.Count; i++)
        {
            float room = style.Box.X - lines[i].Width, left = room * ((int)style.Align % 3) / 2;
            if (style.ShowsBegin && room < 0)
                left = text.RunsLeft(lines[i].Start) ? room : 0;
            Rows.Add(new Row(lines[i], left, start + i * pitch));
        }
    }

    /// <summary>A line, its left end and its base, seen from the rectangle's top left, y down.</summary>
    public readonly record struct Row(ShapedText.Line Line, float Left, float Base);

    public ShapedText Text { get; }

    public TextStyle Style { get; }

    /// <summary>The font size that was taken.</summary>
    public float Size { get; }

    public List<Row> Rows { get; } = [];

    /// <summary>The size that a text takes when its lines may be as long as the given width.</summary>
    public static Vector2 Measure(ShapedText text, TextStyle style, float width)
    {
        var lines = Break(text, style with { Box = new Vector2(width, 0) }, style.Size, out _);
        float height = (Fonts.Ascent + Fonts.Descent) * style.Size + GetPitch(style, style.Size) * (lines.Count - 1);
        return new Vector2(lines.Max(line => line.Width), height);
    }

    static float GetPitch(TextStyle style, float size) => (Fonts.Ascent + Fonts.Descent) * size * style.LineSpacing;

    static List<ShapedText.Line> Break(ShapedText text, TextStyle style, float size, out bool torn)
    {
        // Half a unit of grace: a rectangle that was measured for this very text must hold it.
        float width = style.Wraps && style.Box.X > 0 ? style.Box.X + 0.5f : float.PositiveInfinity;
        return text.Break(size, style.LetterSpacing, width, out torn);
    }

    static float FindSize(ShapedText text, TextStyle style)
    {
        if (style.LeastSize <= 0 || style.LeastSize >= style.Size || Fits(text, style, style.Size))
            return style.Size;
        float low = style.LeastSize, high = style.Size;
        while (high - low > 0.25f)
        {
            float middle = (low + high) / 2;
            if (Fits(text, style, middle))
                low = middle;
            else
                high = middle;
        }
        return low;
    }

    static bool Fits(ShapedText text, TextStyle style, float size)
    {
        var lines = Break(text, style, size, out bool torn);
        float height = (Fonts.Capital + Fonts.Descent) * size + GetPitch(style, size) * (lines.Count - 1);
        return !torn && height <= style.Box.Y + 0.5f && lines.TrueForAll(line => line.Width <= style.Box.X + 0.5f);
    }
}
