using SkiaSharp;

namespace Engine;

/// <summary>Shows a picture that was made at run time.</summary>
public sealed class RawImage : Graphic
{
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

    protected override void Paint(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit) => texture?.Paint(canvas, target, tint);
}
