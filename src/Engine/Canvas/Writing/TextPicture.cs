using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>How a text is set.</summary>
/// <param name="Box">The rectangle to write in. A width of 0 or less means no limit.</param>
/// <param name="LeastSize">Above 0 the text shrinks down to this size until it fits.</param>
readonly record struct TextStyle(
    float Size, float LeastSize, TextAlign Align, float LetterSpacing, float LineSpacing, bool Wraps, Vector2 Box);

/// <summary>A text set in its rectangle and ready to be drawn any number of times: one blob for each colour.</summary>
sealed class TextPicture : IDisposable
{
    readonly record struct Placed(FontFace Face, ushort Glyph, SKPoint Place, Color? Color);

    readonly List<(SKTextBlob Blob, Color? Color)> _blobs = [];

    public TextPicture(ShapedText text, Color?[]? colors, TextStyle style)
    {
        Size = FindSize(text, style);
        var lines = Break(text, style, Size, out _);
        float pitch = GetPitch(style, Size);
        float start = ((int)style.Align / 3) switch
        {
            0 => Fonts.Ascent * Size,
            1 => (style.Box.Y + Fonts.Capital * Size - pitch * (lines.Count - 1)) / 2,
            _ => style.Box.Y - Fonts.Descent * Size - pitch * (lines.Count - 1),
        };
        List<Placed> placed = [];
        for (int i = 0; i < lines.Count; i++)
        {
            float left = (style.Box.X - lines[i].Width) * ((int)style.Align % 3) / 2;
            Place(text, lines[i], new SKPoint(left, start + i * pitch), style.LetterSpacing, colors, placed);
        }
        foreach (var group in placed.GroupBy(glyph => glyph.Color))
            AddBlob(group.Key, [.. group]);
    }

    /// <summary>The font size that was taken.</summary>
    public float Size { get; }

    /// <summary>What the letters may cover, seen from the rectangle's top left, y down.</summary>
    public SKRect Ink { get; private set; }

    /// <summary>The size that a text takes when its lines may be as long as the given width.</summary>
    public static Vector2 Measure(ShapedText text, TextStyle style, float width)
    {
        var lines = Break(text, style with { Box = new Vector2(width, 0) }, style.Size, out _);
        float height = (Fonts.Ascent + Fonts.Descent) * style.Size + GetPitch(style, style.Size) * (lines.Count - 1);
        return new Vector2(lines.Max(line => line.Width), height);
    }

    public void Draw(SKCanvas canvas, float x, float y, Color color, SKPaint paint, bool inOneColor = false)
    {
        foreach (var (blob, own) in _blobs)
        {
            paint.Color = (own is { } mark && !inOneColor ? mark with { A = mark.A * color.A } : color).ToSkia();
            canvas.DrawText(blob, x, y, paint);
        }
    }

    public void Dispose()
    {
        foreach (var (blob, _) in _blobs)
            blob.Dispose();
        _blobs.Clear();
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

    void Place(ShapedText text, ShapedText.Line line, SKPoint pen, float spacing, Color?[]? colors, List<Placed> placed)
    {
        foreach (var run in text.GetRuns(line))
        {
            foreach (var glyph in run.Glyphs)
            {
                if (glyph.Index < line.Start || glyph.Index >= line.End)
                    continue;
                var place = new SKPoint(pen.X + glyph.X * Size, pen.Y - glyph.Y * Size);
                placed.Add(new Placed(run.Face, glyph.Id, place, colors?[glyph.Index]));
                pen.X += glyph.Advance > 0 ? glyph.Advance * Size + spacing : 0;
            }
        }
    }

    void AddBlob(Color? color, Placed[] glyphs)
    {
        using var builder = new SKTextBlobBuilder();
        for (int start = 0, end; start < glyphs.Length; start = end)
        {
            end = start;
            while (end < glyphs.Length && glyphs[end].Face == glyphs[start].Face)
                end++;
            using var font = glyphs[start].Face.MakeFont(Size);
            var run = glyphs[start..end];
            builder.AddPositionedRun(Array.ConvertAll(run, glyph => glyph.Glyph), font, Array.ConvertAll(run, glyph => glyph.Place));
        }
        if (builder.Build() is not { } blob)
            return;
        Ink = _blobs.Count == 0 ? blob.Bounds : SKRect.Union(Ink, blob.Bounds);
        _blobs.Add((blob, color));
    }
}
