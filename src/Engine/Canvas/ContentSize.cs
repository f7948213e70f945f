using System.Numerics;

namespace Engine;

/// <summary>
/// Makes the rectangle as large as its text or image wants, on one or both axes. With a layout only the children count: an image beside it
/// is their background.
/// </summary>
public class ContentSize : LayoutPart
{
    public bool horizontal = true;
    public bool vertical = true;

    /// <summary>Added to the content's size.</summary>
    public Vector2 extra;

    /// <summary>The largest size, the extra included; 0 sets no limit on that axis.</summary>
    public Vector2 most;

    internal bool Rules(int axis) => axis == 0 ? horizontal : vertical;

    /// <returns>The size that the content wants, or null when the node has none.</returns>
    internal float? Measure(Rect rect, int axis)
    {
        float? wanted = (Node.Get<Layout>() is { Enabled: true } layout ? layout.Measure(axis) : MeasureGraphics(rect, axis)) + extra[axis];
        return most[axis] > 0 && wanted > most[axis] ? most[axis] : wanted;
    }

    float? MeasureGraphics(Rect rect, int axis)
    {
        float? wanted = null;
        foreach (var component in Node.Components)
        {
            if (component is Graphic { Enabled: true } graphic && graphic.Measure(rect, axis) is { } here && !(here <= wanted))
                wanted = here;
        }
        return wanted;
    }
}
