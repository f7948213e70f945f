using System.Drawing;
using SkiaSharp;

namespace Engine;

public enum ImageKind
{
    /// <summary>Fills the rectangle.</summary>
    Simple,

    /// <summary>Shows a slice from the top clockwise, as large as the fill.</summary>
    Radial,
}

/// <summary>Shows a sprite, or a plain rectangle without one. The colour multiplies it.</summary>
public sealed class Image : Graphic
{
    static readonly SKPaint _plain = new() { IsAntialias = true };

    [Optional] public Sprite? sprite;
    public ImageKind kind;

    /// <summary>The visible part of a radial image, from 0 to 1.</summary>
    public float fill = 1;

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
        if (kind == ImageKind.Radial && fill < 1)
            ClipToSlice(canvas, target);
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
}
