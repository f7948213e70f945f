using SkiaSharp;

namespace Engine;

/// <summary>Shows a picture that was made at run time.</summary>
public sealed class RawImage : Graphic
{
    static readonly SKPaint paint = new() { IsAntialias = true };

    [Optional] public Texture? texture;

    public Texture? Texture
    {
        get => texture;
        set
        {
            if (SetLook(ref texture, value))
                Node.Rect?.ForgetContent();
        }
    }

    internal override float? Measure(Rect rect, int axis) => axis == 0 ? texture?.Width : texture?.Height;

    protected override void Paint(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit)
    {
        if (texture is null)
            return;
        bool tinted = tint.WithAlpha(1) != Color.White;
        using var filter = tinted ? SKColorFilter.CreateBlendMode(tint.WithAlpha(1).ToSkia(), SKBlendMode.Modulate) : null;
        paint.ColorFilter = filter;
        paint.Color = Color.White.WithAlpha(tint.A).ToSkia();
        canvas.DrawImage(texture.Image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }
}
