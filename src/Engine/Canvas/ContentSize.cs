using System.Numerics;

namespace Engine;

/// <summary>Makes the rectangle as large as its text, image or layout wants, on one or both axes.</summary>
public sealed class ContentSize : Component
{
    public bool horizontal = true;
    public bool vertical = true;

    /// <summary>Added to the content's size.</summary>
    public Vector2 extra;

    internal bool Rules(int axis) => axis == 0 ? horizontal : vertical;

    /// <returns>The size that the content wants, or null when the node has none.</returns>
    internal float? Measure(Rect rect, int axis)
    {
        float? wanted = null;
        foreach (var component in Node.Components)
        {
            float? here = component switch
            {
                { Enabled: false } => null,
                Layout layout => layout.Measure(axis),
                Graphic graphic => graphic.Measure(rect, axis),
                _ => null,
            };
            if (here > (wanted ?? float.MinValue))
                wanted = here;
        }
        return wanted + extra[axis];
    }

    protected internal override void OnEnable() => Node.Rect?.Rebuild();

    protected internal override void OnDisable() => Node.Rect?.Rebuild();
}
