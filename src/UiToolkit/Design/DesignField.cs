using System.Globalization;
using Engine;

namespace Pelko.UI.Design;

/// <summary>How a number of the design becomes one for the screen.</summary>
public enum DesignMethod
{
    Width,
    Height,
    Average,
    FontSize,

    /// <summary>As large as designed, however large the player's system shows texts.</summary>
    AbsoluteFontSize,

    /// <summary>A part of the measured width.</summary>
    WidthScale,

    /// <summary>A part of the measured height.</summary>
    HeightScale,
    Combine,
    Origin,

    /// <summary>In pixels; where there is no such bar, the design's height.</summary>
    StatusBarHeight,

    /// <inheritdoc cref="StatusBarHeight"/>
    NavigationBarHeight,

    /// <summary>What the screen loses at its top, in pixels.</summary>
    SafeAreaTop,

    /// <summary>What the screen loses at its bottom, in pixels.</summary>
    SafeAreaBottom,
}

/// <summary>A number of the design.</summary>
/// <param name="designValue">A number, or an <see cref="ICombinedValue"/> for <see cref="DesignMethod.Combine"/>.</param>
public sealed class DesignField(DesignMethod designMethod, object designValue) : DesignObject<float>
{
    public float Size => designMethod == DesignMethod.Origin ? ToFloat(designValue) : Measured;

    public static float Calculate(DesignMethod method, DeviceMetrics metrics, object value)
    {
        if (method == DesignMethod.Combine)
            return ((ICombinedValue)value).Combine(metrics);
        float design = ToFloat(value), average = design * (metrics.WScale + metrics.HScale) / 2;
        var safe = Screen.SafeArea;
        float top = Screen.Height - safe.Bottom, bottom = safe.Y;
        return method switch
        {
            DesignMethod.Width => design * metrics.WScale,
            DesignMethod.Height => design * metrics.HScale,
            DesignMethod.Average or DesignMethod.FontSize => average,
            DesignMethod.AbsoluteFontSize => average / metrics.TextScale,
            DesignMethod.WidthScale => design * metrics.Size.X,
            DesignMethod.HeightScale => design * metrics.Size.Y,
            DesignMethod.Origin => design,
            DesignMethod.StatusBarHeight => top != 0 ? top : design * metrics.HScale,
            DesignMethod.NavigationBarHeight => bottom != 0 ? bottom : design * metrics.HScale,
            DesignMethod.SafeAreaTop => top,
            DesignMethod.SafeAreaBottom => bottom,
            _ => throw new ArgumentOutOfRangeException(nameof(method)),
        };
    }

    public static DesignField operator +(DesignField a, DesignField b) => Combine(a, b, static (a, b) => a + b);

    public static DesignField operator -(DesignField a, DesignField b) => Combine(a, b, static (a, b) => a - b);

    public static DesignField operator *(DesignField a, DesignField b) => Combine(a, b, static (a, b) => a * b);

    public static DesignField operator /(DesignField a, DesignField b) => Combine(a, b, static (a, b) => a / b);

    protected override float Calculate(DeviceMetrics metrics) => Calculate(designMethod, metrics, designValue);

    static DesignField Combine(DesignField a, DesignField b, Func<float, float, float> combiner) =>
        new(DesignMethod.Combine, new SimpleCombinedValue(a, b, combiner));

    static float ToFloat(object value) => Convert.ToSingle(value, CultureInfo.InvariantCulture);
}

/// <summary>A number that is worked out from others.</summary>
public interface ICombinedValue
{
    float Combine(DeviceMetrics metrics);
}

public sealed class SimpleCombinedValue(DesignField first, DesignField second, Func<float, float, float> combiner) : ICombinedValue
{
    public float Combine(DeviceMetrics metrics) => combiner(first.Measure(metrics), second.Measure(metrics));
}

public sealed class RatioCombinedValue(DesignField relative, float scale) : ICombinedValue
{
    public float Combine(DeviceMetrics metrics) => relative.Measure(metrics) * scale;
}
