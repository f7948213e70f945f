/*
 * Turns laid-out lines into Skia text blobs once, so that drawing only has to choose colours. The
 * constructor walks the rows, puts each glyph at its place, groups the glyphs by their own colour
 * and builds a blob for each group. The blobs are native objects held until Dispose, after which
 * Draw paints nothing.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A text set in its rectangle and ready to be drawn any number of times: one blob for each colour.</summary>
sealed class TextPicture : IDisposable
{
    readonly record struct Placed(Font Face, ushort Glyph, SKPoint Place, Color? Color);

    readonly List<(SKTextBlob Blob, Color? Color)> _blobs = [];

    public TextPicture(TextLines lines, Color?[]? colors)
    {
        List<Placed> placed = [];
        foreach (var row in lines.Rows)
            Place(lines, row, colors, placed);
        foreach (var group in placed.GroupBy(glyph => glyph.Color))
            AddBlob(group.Key, lines.Size, [.. group]);
    }

    /// <summary>What the letters may cover, seen from the rectangle's top left, y down.</summary>
    public SKRect Ink { get; private set; }

    public void Draw(SKCanvas canvas, SKPoint start, Color color, SKPaint paint, bool inOneColor = false)
    {
        foreach (var (blob, own) in _blobs)
        {
            // A mark's colour still fades with the whole text: its alpha of 0.5 under a text alpha
            // of 0.5 gives 0.25.
            paint.Color = (own is { } mark && !inOneColor ? mark with { A = mark.A * color.A } : color).ToSkia();
            canvas.DrawText(blob, start.X, start.Y, paint);
        }
    }

    public void Dispose()
    {
        foreach (var (blob, _) in _blobs)
            blob.Dispose();
        _blobs.Clear();
    }

    static void Place(TextLines lines, TextLines.Row row, Color?[]? colors, List<Placed> placed)
    {
        var (line, x, y) = row;
        foreach (var run in lines.Text.GetRuns(line))
        {
            foreach (var glyph in run.Glyphs)
            {
                // A run may go on over several lines, and blanks at a line's end lie past
                // line.End.
                if (glyph.Index < line.Start || glyph.Index >= line.End)
                    continue;
                placed.Add(new Placed(run.Face, glyph.Id, new SKPoint(x + glyph.X * lines.Size, y - glyph.Y * lines.Size), colors?[glyph.Index]));
                // Glyphs without advance take no letter spacing either, as in
                // ShapedText.GetAdvance.
                x += glyph.Advance > 0 ? glyph.Advance * lines.Size + lines.Style.LetterSpacing : 0;
            }
        }
    }

    void AddBlob(Color? color, float size, Placed[] glyphs)
    {
        using var builder = new SKTextBlobBuilder();
        // A positioned run takes a single font, so the glyphs are split where the face changes.
        for (int start = 0, end; start < glyphs.Length; start = end)
        {
            end = start;
            while (end < glyphs.Length && glyphs[end].Face == glyphs[start].Face)
                end++;
            using var font = glyphs[start].Face.MakeFont(size);
            var run = glyphs[start..end];
            builder.AddPositionedRun(Array.ConvertAll(run, glyph => glyph.Glyph), font, Array.ConvertAll(run, glyph => glyph.Place));
        }
        if (builder.Build() is not { } blob)
            return;
        // The first bounds replace the empty default, since a union with it would stretch Ink to
        // the origin.
        Ink = _blobs.Count == 0 ? blob.Bounds : SKRect.Union(Ink, blob.Bounds);
        _blobs.Add((blob, color));
    }
}
