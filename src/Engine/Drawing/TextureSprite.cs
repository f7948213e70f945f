using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture in pixels, one of them a unit.</summary>
sealed class TextureSprite(Texture texture) : Sprite
{
    public override Vector2 Size => new(texture.Width, texture.Height);

    private protected override void Paint(SKCanvas canvas, SKRect target, Color tint) => texture.Paint(canvas, target, tint);
}
