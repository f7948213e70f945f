/*
 * Groups design fields into rectangles, sizes and offsets that are measured as one. Measuring a
 * shape measures its fields with the same metrics, so the fields need not be listed anywhere
 * themselves. The plain numbers all come from that stored result, and reading them earlier throws.
 */
using System.Drawing;
using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>A rectangle of the design, y down. Only its fields can be read before it is measured.</summary>
public class DesignRect(DesignField left, DesignField top, DesignField right, DesignField bottom) : DesignObject<RectangleF>
{
    public DesignField LeftField => left;

    public DesignField TopField => top;

    public DesignField RightField => right;

    public DesignField BottomField => bottom;

    public RectangleF Rect => Measured;

    public float Width => Rect.Width;

    public float Height => Rect.Height;

    public float Left => Rect.Left;

    public float Top => Rect.Top;

    public float Right => Rect.Right;

    public float Bottom => Rect.Bottom;

    public Vector2 TopLeft => new(Left, Top);

    public Vector2 TopRight => new(Right, Top);

    public Vector2 BottomLeft => new(Left, Bottom);

    public Vector2 BottomRight => new(Right, Bottom);

    public Vector2 Center => (TopLeft + BottomRight) / 2;

    /// <summary>
    /// Each edge is measured by its own rule, and the width and height are what lies between them.
    /// Edges are not put in order: a right edge left of the left one gives a negative width.
    /// </summary>
    protected override RectangleF Calculate(DeviceMetrics metrics) =>
        RectangleF.FromLTRB(left.Measure(metrics), top.Measure(metrics), right.Measure(metrics), bottom.Measure(metrics));
}

/// <summary>A size of the design.</summary>
public class DesignSize(DesignField width, DesignField height) : DesignObject<Vector2>
{
    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public Vector2 Size => Measured;

    protected override Vector2 Calculate(DeviceMetrics metrics) => new(width.Measure(metrics), height.Measure(metrics));
}

/// <summary>
/// A shift rather than an extent, though it is measured as DesignSize is.
/// </summary>
public sealed class DesignOffset(DesignField dx, DesignField dy) : DesignObject<Vector2>
{
    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public Vector2 Offset => Measured;

    protected override Vector2 Calculate(DeviceMetrics metrics) => new(dx.Measure(metrics), dy.Measure(metrics));
}
