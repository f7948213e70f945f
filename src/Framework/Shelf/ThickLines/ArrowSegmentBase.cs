using System.Numerics;
using Engine;

namespace TQ;

/// <summary>An arrow whose body is any thick line.</summary>
public class ArrowSegmentBase : Component
{
    /// <summary>Holds the head, at the line's first point.</summary>
    public Node header = null!;

    /// <summary>Below it, for the head's size.</summary>
    public Node headerScaleTran = null!;
    public ThickLine line = null!;
    public MeshRenderer headRenderer = null!;

    /// <param name="points">In the world, the head first.</param>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        line.SetPosition(points);
        if (points.Length > 0)
            header.Position = new Vector3(points[0], header.Position.Z);
    }

    /// <param name="angle">In degrees, counter-clockwise.</param>
    public void SetHeadRotation(float angle) => header.Angle = angle;

    public void SetWidth(Vector2 headScale, float lineWidth)
    {
        headerScaleTran.LocalScale = headScale;
        line.SetThicknessAndCornerRadius(lineWidth, lineWidth);
    }

    public void GetWidth(out Vector2 headScale, out float lineWidth) =>
        (headScale, lineWidth) = (headerScaleTran.LocalScale, line.GetThickness());

    public void SetColor(Color color)
    {
        line.SetColor(color);
        headRenderer.Color = color;
    }

    public virtual void Clear() => line.Clear();
}
