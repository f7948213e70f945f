using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A drawing that is sharp at any size: an SVG file, or a patch (fill, corner radius, shadow, running stitch). One that is
/// shown twice at the same size is kept as an image of exactly that size.
/// </summary>
public abstract class Sprite
{
    const int MostKept = 12;
    const float LargestKept = 3_000_000;

    /// <summary>Width and height in pixels and the tint as it was painted.</summary>
    readonly record struct Look(int Width, int Height, SKColor Tint);

    readonly Dictionary<Look, SKImage?> kept = [];
    readonly SKPaint imagePaint = new();

    /// <summary>The size it was drawn for, in units.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>How far it reaches over its rectangle on each side, in units, such as by a shadow.</summary>
    public virtual float Overhang => 0;

    /// <summary>Reads a ".svg" file as a drawing, any other as a patch.</summary>
    /// <exception cref="AssetException">Names the file and what is wrong in it.</exception>
    public static Sprite Read(ReadOnlyMemory<byte> bytes, string file)
    {
        if (!file.EndsWith(".svg", StringComparison.OrdinalIgnoreCase))
            return PatchSprite.Parse(bytes.Span, file);
        using var stream = new MemoryStream(bytes.ToArray());
        return new SvgSprite(stream, file);
    }

    /// <summary>Paints into a rectangle of the canvas, y down; the tint multiplies.</summary>
    public void Draw(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit)
    {
        if (tint.A <= 0 || target.Width <= 0 || target.Height <= 0)
            return;
        var matrix = canvas.TotalMatrix;
        var pixels = matrix.MapRect(target);
        bool upright = matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 };
        if (!upright || pixels.Width * pixels.Height > LargestKept || pixels.Width < 1 || pixels.Height < 1
            || ImageFor(pixels, target, tint, pixelsPerUnit) is not { } image)
        {
            Paint(canvas, target, tint);
            return;
        }
        float margin = MathF.Ceiling(Overhang * pixelsPerUnit);
        canvas.Save();
        canvas.ResetMatrix();
        imagePaint.Color = SKColors.White.WithAlpha(tint.ToSkia().Alpha);
        canvas.DrawImage(image, MathF.Round(pixels.Left) - margin, MathF.Round(pixels.Top) - margin, new SKSamplingOptions(SKFilterMode.Nearest), imagePaint);
        canvas.Restore();
    }

    /// <summary>Paints the drawing itself.</summary>
    private protected abstract void Paint(SKCanvas canvas, SKRect target, Color tint);

    SKImage? ImageFor(SKRect pixels, SKRect target, Color tint, float pixelsPerUnit)
    {
        var look = new Look((int)MathF.Round(pixels.Width), (int)MathF.Round(pixels.Height), tint.WithAlpha(1).ToSkia());
        if (!kept.TryGetValue(look, out var image))
        {
            MakeRoom();
            kept[look] = null;
            return null;
        }
        return image ?? (kept[look] = Photograph(look, target, tint.WithAlpha(1), pixelsPerUnit));
    }

    SKImage Photograph(Look look, SKRect target, Color tint, float pixelsPerUnit)
    {
        int margin = (int)MathF.Ceiling(Overhang * pixelsPerUnit);
        using var surface = SKSurface.Create(new SKImageInfo(look.Width + 2 * margin, look.Height + 2 * margin));
        surface.Canvas.Translate(margin, margin);
        surface.Canvas.Scale(look.Width / target.Width, look.Height / target.Height);
        Paint(surface.Canvas, SKRect.Create(target.Width, target.Height), tint);
        return surface.Snapshot();
    }

    void MakeRoom()
    {
        if (kept.Count < MostKept)
            return;
        foreach (var image in kept.Values)
            image?.Dispose();
        kept.Clear();
    }
}
