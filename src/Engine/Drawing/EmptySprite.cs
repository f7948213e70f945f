using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows nothing.</summary>
sealed class EmptySprite : Sprite
{
    public override Vector2 Size => Vector2.One;

    private protected override void Paint(SKCanvas canvas, SKRect target, Color tint)
    {
    }
}
