using System.Drawing;
using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>Turns sizes of a design into those of one screen. A consistent height grows with the width, as the design's proportions have it.</summary>
public sealed class MeasuredMetrics(DeviceMetrics metrics, Vector2 designResolution)
{
    public Vector2 DesignResolution => designResolution;

    public Vector2 Size => metrics.Size;

    public float MeasuredWidth => Size.X;

    public float MeasuredHeight => Size.Y;

    /// <summary>Width for each unit of height.</summary>
    public float AspectRatio => Size.X / Size.Y;

    /// <inheritdoc cref="AspectRatio"/>
    public float DesignAspectRatio => DesignResolution.X / DesignResolution.Y;

    /// <summary>From a plain height to a consistent one.</summary>
    public float LayoutHeightScaleFactor => AspectRatio / DesignAspectRatio;

    public Vector2 MeasureSize(float width, float height) => new(MeasureWidth(width), MeasureHeight(height));

    public float MeasureWidth(float width) => width * metrics.WScale;

    public float MeasureHeight(float height, bool consistent = false) => height * metrics.HScale * (consistent ? LayoutHeightScaleFactor : 1);

    /// <summary>Measures the height, and keeps the proportions.</summary>
    public Vector2 MeasureAspectHeightSize(float width, float height, bool consistent = false) =>
        new Vector2(width / height, 1) * MeasureHeight(height, consistent);

    /// <summary>Measures the width, and keeps the proportions.</summary>
    public Vector2 MeasureAspectWidthSize(float width, float height) => new Vector2(1, height / width) * MeasureWidth(width);

    public float MeasureFontSize(float fontSize) => Calculate(DesignMethod.FontSize, fontSize);

    /// <summary>As large as designed, however large the player's system shows texts.</summary>
    public float MeasureBaseFontSize(float fontSize, bool useWidth = false) => fontSize * (useWidth ? metrics.WScale : metrics.HScale) / metrics.TextScale;

    /// <inheritdoc cref="MeasureBaseFontSize"/>
    public float MeasureAbsoluteFontSize(float fontSize, bool consistent = false) =>
        consistent ? MeasureBaseFontSize(fontSize) : Calculate(DesignMethod.AbsoluteFontSize, fontSize);

    /// <param name="ifAbsent">The design's height for a screen without that bar.</param>
    public float StatusBarHeight(float ifAbsent) => Calculate(DesignMethod.StatusBarHeight, ifAbsent);

    /// <inheritdoc cref="StatusBarHeight"/>
    public float NavigationBarHeight(float ifAbsent) => Calculate(DesignMethod.NavigationBarHeight, ifAbsent);

    public float RelativeWidthRatio(float width, float ratio) => MeasureWidth(width) * ratio;

    public float RelativeHeightRatio(float height, float ratio) => MeasureHeight(height) * ratio;

    public RectangleF FromLTWH(float left, float top, float width, float height) =>
        new(MeasureWidth(left), MeasureHeight(top), MeasureWidth(width), MeasureHeight(height));

    public RectangleF FromLTRB(float left, float top, float right, float bottom) => FromLTWH(left, top, right - left, bottom - top);

    float Calculate(DesignMethod method, float value) => DesignField.Calculate(method, metrics, value);
}
