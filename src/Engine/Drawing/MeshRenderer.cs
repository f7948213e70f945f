using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>Draws a filled outline, such as an arrow's head.</summary>
public sealed class MeshRenderer : Renderer
{
    public Shape shape = null!;

    public Shape Shape
    {
        get => shape;
        set => SetLook(ref shape, value);
    }

    public override RectangleF Bounds => shape.Bounds;

    private protected override void Paint(in Brush brush, in Matrix3x2 toPixels, float pixelsPerUnit, RectangleF sight) =>
        brush.Mesh.AddShape(brush.Canvas, shape, toPixels, pixelsPerUnit, Shade);
}
