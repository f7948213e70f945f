using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture in pixels, one of them a unit.</summary>
sealed class TextureSprite(Texture texture) : Sprite
{
    readonly SKPaint paint = new();

    public override Vector2 Size => new(texture.Width, texture.Height);

    private protected override void Paint(SKCanvas canvas, SKRect target, Color tint)
    {
        using var filter = SKColorFilter.CreateBlendMode(tint.WithAlpha(1).ToSkia(), SKBlendMode.Modulate);
        paint.Color = SKColors.White.WithAlpha(tint.ToSkia().Alpha);
        paint.ColorFilter = filter;
        canvas.DrawImage(texture.Image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        paint.ColorFilter = null;
    }
}
