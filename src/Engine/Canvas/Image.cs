using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum ImageKind
{
    /// <summary>Fills the rectangle.</summary>
    Simple,

    /// <summary>Keeps the sprite's borders unstretched.</summary>
    Sliced,

    /// <summary>Shows a slice from the top clockwise, as large as the fill.</summary>
    Radial,
}

/// <summary>Shows a sprite, or a plain rectangle without one. The colour multiplies it.</summary>
public sealed class Image : Graphic
{
    static readonly SKPaint _plain = new() { IsAntialias = true };

    [Optional] public Sprite? sprite;
    public ImageKind kind;

    /// <summary>The borders of a sliced image in the sprite's units: left, bottom, right, top.</summary>
    public Vector4 border;

    /// <summary>The visible part of a radial image, from 0 to 1.</summary>
    public float fill = 1;

    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    public bool keepsAspect;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (SetLook(ref sprite, value))
                Node.Rect?.ForgetContent();
        }
    }

    public float Fill
    {
        get => fill;
        set => SetLook(ref fill, value);
    }

    /// <summary>Makes the rectangle as large as the sprite was drawn.</summary>
    public void SetNativeSize()
    {
        if (sprite is not null)
            Node.Rect?.SetSize(sprite.Size.X, sprite.Size.Y);
    }

    internal override float? Measure(Rect rect, int axis) => sprite?.Size[axis];

    protected override RectangleF GetInk(RectangleF area)
    {
        float overhang = sprite?.Overhang ?? 0;
        return RectangleF.Inflate(area, overhang, overhang);
    }

    protected override void Paint(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit)
    {
        if (keepsAspect && sprite is not null)
            target = target.AspectFit(new SKSize(sprite.Size.X, sprite.Size.Y));
        if (kind == ImageKind.Radial && fill < 1)
            ClipToSlice(canvas, target);
        if (kind == ImageKind.Sliced && sprite is not null && border != Vector4.Zero)
            PaintSliced(canvas, sprite, target, tint, pixelsPerUnit);
        else
            PaintWhole(canvas, target, tint, pixelsPerUnit);
    }

    void PaintWhole(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit)
    {
        if (sprite is not null)
        {
            sprite.Draw(canvas, target, tint, pixelsPerUnit);
            return;
        }
        _plain.Color = tint.ToSkia();
        canvas.DrawRect(target, _plain);
    }

    void ClipToSlice(SKCanvas canvas, SKRect target)
    {
        float reach = target.Width + target.Height;
        var circle = SKRect.Create(target.MidX - reach, target.MidY - reach, 2 * reach, 2 * reach);
        using var builder = new SKPathBuilder();
        if (fill > 0)
        {
            builder.MoveTo(target.MidX, target.MidY);
            builder.ArcTo(circle, -90, 360 * fill, false);
            builder.Close();
        }
        using var slice = builder.Detach();
        canvas.ClipPath(slice, antialias: true);
    }

    /// <summary>Paints nine parts, each through a window of its own, with the whole sprite scaled so that the part fits.</summary>
    void PaintSliced(SKCanvas canvas, Sprite sprite, SKRect target, Color tint, float pixelsPerUnit)
    {
        var size = sprite.Size;
        ReadOnlySpan<float> fromX = [0, border.X, size.X - border.Z, size.X];
        ReadOnlySpan<float> fromY = [0, border.W, size.Y - border.Y, size.Y];
        ReadOnlySpan<float> toX = [target.Left, target.Left + border.X, target.Right - border.Z, target.Right];
        ReadOnlySpan<float> toY = [target.Top, target.Top + border.W, target.Bottom - border.Y, target.Bottom];
        for (int part = 0; part < 9; part++)
        {
            var (row, column) = Math.DivRem(part, 3);
            var window = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
            float scaleX = window.Width / (fromX[column + 1] - fromX[column]), scaleY = window.Height / (fromY[row + 1] - fromY[row]);
            if (!(window.Width > 0 && window.Height > 0 && float.IsFinite(scaleX) && float.IsFinite(scaleY)))
                continue;
            canvas.Save();
            canvas.ClipRect(window);
            sprite.Draw(
                canvas,
                SKRect.Create(window.Left - fromX[column] * scaleX, window.Top - fromY[row] * scaleY, size.X * scaleX, size.Y * scaleY),
                tint,
                pixelsPerUnit);
            canvas.Restore();
        }
    }
}
