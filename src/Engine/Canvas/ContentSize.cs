using System.Numerics;

namespace Engine;

/// <summary>
/// Makes the rectangle as large as its text or image wants, on one or both axes. With a layout only the children count: an image beside it
/// is their background.
/// </summary>
public sealed class ContentSize : LayoutPart
{
    public bool horizontal = true;
    public bool vertical = true;

    /// <summary>Added to the content's size.</summary>
    public Vector2 extra;

    internal bool Rules(int axis) => axis == 0 ? horizontal : vertical;

    /// <returns>The size that the content wants, or null when the node has none.</returns>
    internal float? Measure(Rect rect, int axis)
    {
        if (Node.Get<Layout>() is { Enabled: true } layout)
            return layout.Measure(axis) + extra[axis];
        float? wanted = null;
        foreach (var component in Node.Components)
        {
            if (component is Graphic { Enabled: true } graphic && graphic.Measure(rect, axis) is { } here && !(here <= wanted))
                wanted = here;
        }
        return wanted + extra[axis];
    }
}
