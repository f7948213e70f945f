using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>A shadow under the graphic of the same node; several may lie on one node, the first at the bottom.</summary>
public sealed class Shadow : Component
{
    public Color color = Color.Black;
    public Vector2 distance = new(0, -4);

    public Color Color
    {
        get => color;
        set => Set(ref color, value);
    }

    public Vector2 Distance
    {
        get => distance;
        set => Set(ref distance, value);
    }

    internal RectangleF Move(RectangleF area)
    {
        area.Offset(distance.X, distance.Y);
        return area;
    }
}
