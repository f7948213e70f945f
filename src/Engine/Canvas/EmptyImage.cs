using SkiaSharp;

namespace Engine;

/// <summary>Takes touches and draws nothing.</summary>
public sealed class EmptyImage : Graphic
{
    protected override void Paint(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit)
    {
    }
}
