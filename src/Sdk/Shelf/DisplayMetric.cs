using System.Numerics;
using Engine;
using Pelko.Norvex.Platform.Tools;

namespace Pelko;

public enum ScreenOrientation
{
    Portrait = 1,
    LandscapeLeft = 3,
}

public static class DeviceUtils
{
    public static bool IsTablet()
    {
        Log.D("Checking if device is a tablet", "Device");
        return PlatformUtils.IsTablet;
    }
}

/// <summary>Facts about one size of the screen.</summary>
public sealed class DisplayMetric
{
    const int KeptSizes = 5;

    static readonly Static<Dictionary<Vector2, DisplayMetric>> _allMetrics = new();
    static readonly Lock _metricsLock = new();

    DisplayMetric(Vector2 screenSize) => ScreenSize = screenSize;

    /// <summary>In pixels.</summary>
    public Vector2 ScreenSize { get; }

    public bool IsTablet => PlatformUtils.IsTablet;

    /// <summary>Whether something of the screen is covered by a notch or a bar.</summary>
    public bool HasNotch => Screen.SafeArea.Height < ScreenSize.Y || Screen.SafeArea.Width < ScreenSize.X;

    /// <summary>How many pixels one density-independent pixel has.</summary>
    public float DevicePixelRatio => (Screen.Dpi > 0 ? Screen.Dpi : 160) / 160;

    /// <summary>How much larger than usual the player wants texts; the virtual phone leaves them alone.</summary>
    public float TextScaleFactor => 1;

    /// <summary>Pixels at the top that the game must leave free.</summary>
    public float StatusBarHeight => ScreenSize.Y - Screen.SafeArea.Bottom;

    public ScreenOrientation Orientation => ScreenSize.X > ScreenSize.Y ? ScreenOrientation.LandscapeLeft : ScreenOrientation.Portrait;

    /// <summary>The facts for the present size; the last few sizes are remembered.</summary>
    public static DisplayMetric Get()
    {
        var size = new Vector2(Screen.Width, Screen.Height);
        lock (_metricsLock)
        {
            var metrics = _allMetrics.GetOrMake(() => []);
            if (metrics.TryGetValue(size, out var known))
                return known;
            var metric = metrics[size] = new DisplayMetric(size);
            if (metrics.Count > KeptSizes)
                metrics.Remove(metrics.Keys.First());
            return metric;
        }
    }
}
