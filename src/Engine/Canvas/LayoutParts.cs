using System.Numerics;

namespace Engine;

/// <summary>What a layout should give its node at least.</summary>
public sealed class LayoutElement : Component
{
    public Vector2 least;

    /// <summary>Left where it is by the layout above.</summary>
    public bool ignored;

    protected internal override void OnEnable() => Node.Rect?.Rebuild();

    protected internal override void OnDisable() => Node.Rect?.Rebuild();
}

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

/// <summary>Keeps width / height, as large as fits into the parent's rectangle, or with a height that follows the own width.</summary>
public sealed class AspectRatio : Component
{
    public float ratio = 1;
    public bool fitsParent = true;

    public float Ratio
    {
        get => ratio;
        set
        {
            ratio = value;
            Node.Rect?.Rebuild();
        }
    }

    /// <returns>The size along an axis, or null for the rectangle's own.</returns>
    internal float? Measure(Rect rect, int axis)
    {
        if (ratio <= 0)
            return null;
        if (!fitsParent)
            return axis == 0 ? null : rect.Width / ratio;
        if (Node.Parent?.Rect is not { } outer)
            return null;
        return axis == 0 ? MathF.Min(outer.Width, outer.Height * ratio) : MathF.Min(outer.Height, outer.Width / ratio);
    }

    protected internal override void OnEnable() => Node.Rect?.Rebuild();

    protected internal override void OnDisable() => Node.Rect?.Rebuild();
}
