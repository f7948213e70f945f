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

/// <summary>A number of the design, or one that is worked out from others.</summary>
public sealed class DesignField(Func<DeviceMetrics, float> calculate, float? measured = null) : DesignObject<float>(measured)
{
    public DesignField(DesignMethod method, float value = 0)
        : this(metrics => Calculate(method, metrics, value), method == DesignMethod.Origin ? value : null)
    {
    }

    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    public float Size => Measured;

    public static float Calculate(DesignMethod method, DeviceMetrics metrics, float value)
    {
        float average = value * (metrics.WScale + metrics.HScale) / 2;
        var safe = Screen.SafeArea;
        float top = Screen.Height - safe.Bottom, bottom = safe.Y;
        return method switch
        {
            DesignMethod.Width => value * metrics.WScale,
            DesignMethod.Height => value * metrics.HScale,
            DesignMethod.Average or DesignMethod.FontSize => average,
            DesignMethod.AbsoluteFontSize => average / metrics.TextScale,
            DesignMethod.WidthScale => value * metrics.Size.X,
            DesignMethod.HeightScale => value * metrics.Size.Y,
            DesignMethod.Origin => value,
            DesignMethod.StatusBarHeight => top != 0 ? top : value * metrics.HScale,
            DesignMethod.NavigationBarHeight => bottom != 0 ? bottom : value * metrics.HScale,
            DesignMethod.SafeAreaTop => top,
            DesignMethod.SafeAreaBottom => bottom,
            _ => throw new ArgumentOutOfRangeException(nameof(method)),
        };
    }

    public static DesignField operator +(DesignField a, DesignField b) => new(metrics => a.Measure(metrics) + b.Measure(metrics));

    public static DesignField operator -(DesignField a, DesignField b) => new(metrics => a.Measure(metrics) - b.Measure(metrics));

    public static DesignField operator *(DesignField a, DesignField b) => new(metrics => a.Measure(metrics) * b.Measure(metrics));

    public static DesignField operator /(DesignField a, DesignField b) => new(metrics => a.Measure(metrics) / b.Measure(metrics));

    protected override float Calculate(DeviceMetrics metrics) => calculate(metrics);
}
