using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>How a <see cref="DesignSpec"/> takes its size and design from the one around it.</summary>
public abstract class NestedSpecBase
{
    public abstract Vector2 GetDesignResolution(MeasuredMetrics parent);

    public abstract Vector2 CalculateSize(MeasuredMetrics parent);

    public abstract string GetDescription();

    /// <param name="upper">The largest float for no limit but the parent.</param>
    /// <returns>The lower limit wins over the upper one.</returns>
    private protected static float Limit(float value, float lower, float upper, float parent) => MathF.Max(lower, MathF.Min(value, MathF.Min(upper, parent)));
}

public sealed class NestedSpec : NestedSpecBase
{
    public float designWidth = 1080;
    public float designHeight = 2340;
    public float widthUpperLimit = float.MaxValue;
    public float widthLowerLimit;
    public float heightUpperLimit = float.MaxValue;
    public float heightLowerLimit;

    /// <summary>Changes nothing: a width always is.</summary>
    public bool consistentWidth;
    public bool consistentHeight;

    public override Vector2 GetDesignResolution(MeasuredMetrics parent) => new(designWidth, designHeight);

    public override Vector2 CalculateSize(MeasuredMetrics parent) => new(
        Limit(parent.MeasureWidth(designWidth), widthLowerLimit, widthUpperLimit, parent.MeasuredWidth),
        Limit(parent.MeasureHeight(designHeight, consistentHeight), heightLowerLimit, heightUpperLimit, parent.MeasuredHeight));

    public override string GetDescription() =>
        $"固定: {designWidth}×{designHeight}{(consistentWidth ? " [一致宽度]" : "")}{(consistentHeight ? " [一致高度]" : "")}";
}

public sealed class NestedAspectSpec : NestedSpecBase
{
    /// <summary>Width for each unit of height.</summary>
    public float aspectRatio = 1;
    public float relativeWidthScale = 1;
    public float widthUpperLimit = float.MaxValue;
    public float widthLowerLimit;

    public override Vector2 GetDesignResolution(MeasuredMetrics parent) => new Vector2(1, 1 / aspectRatio) * parent.DesignResolution.X * relativeWidthScale;

    public override Vector2 CalculateSize(MeasuredMetrics parent) => new Vector2(1, 1 / aspectRatio)
        * Limit(parent.MeasuredWidth * relativeWidthScale, widthLowerLimit, widthUpperLimit, parent.MeasuredWidth);

    public override string GetDescription() => $"宽高比: {aspectRatio:F2}, 宽度缩放: {relativeWidthScale:F2}";
}

public sealed class NestedAspectHeightSpec : NestedSpecBase
{
    public float designHeight = 400;

    /// <inheritdoc cref="NestedAspectSpec.aspectRatio"/>
    public float aspectRatio = 1;

    public override Vector2 GetDesignResolution(MeasuredMetrics parent) => new Vector2(aspectRatio, 1) * designHeight;

    public override Vector2 CalculateSize(MeasuredMetrics parent) => new Vector2(aspectRatio, 1) * parent.MeasureHeight(designHeight);

    public override string GetDescription() => $"固定高度: {designHeight}, 宽高比: {aspectRatio:F2}";
}

public sealed class NestedAspectWidthSpec : NestedSpecBase
{
    public float designWidth = 300;

    /// <inheritdoc cref="NestedAspectSpec.aspectRatio"/>
    public float aspectRatio = 1;

    public override Vector2 GetDesignResolution(MeasuredMetrics parent) => new Vector2(1, 1 / aspectRatio) * designWidth;

    public override Vector2 CalculateSize(MeasuredMetrics parent) => new Vector2(1, 1 / aspectRatio) * parent.MeasureWidth(designWidth);

    public override string GetDescription() => $"固定宽度: {designWidth}, 宽高比: {aspectRatio:F2}";
}
