using System.Drawing;
using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>A rectangle of the design, y down.</summary>
public sealed class DesignRect(DesignField left, DesignField top, DesignField right, DesignField bottom) : DesignObject<RectangleF>
{
    public DesignField LeftField => left;

    public DesignField TopField => top;

    public DesignField RightField => right;

    public DesignField BottomField => bottom;

    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public RectangleF Rect => Measured;

    protected override RectangleF Calculate(DeviceMetrics metrics) =>
        RectangleF.FromLTRB(left.Measure(metrics), top.Measure(metrics), right.Measure(metrics), bottom.Measure(metrics));
}

/// <summary>A size of the design.</summary>
public sealed class DesignSize(DesignField width, DesignField height) : DesignObject<Vector2>
{
    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public Vector2 Size => Measured;

    protected override Vector2 Calculate(DeviceMetrics metrics) => new(width.Measure(metrics), height.Measure(metrics));
}

public sealed class DesignOffset(DesignField dx, DesignField dy) : DesignObject<Vector2>
{
    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public Vector2 Offset => Measured;

    protected override Vector2 Calculate(DeviceMetrics metrics) => new(dx.Measure(metrics), dy.Measure(metrics));
}
