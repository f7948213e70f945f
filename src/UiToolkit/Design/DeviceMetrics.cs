using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>A measured area, and how much larger it is than the design.</summary>
/// <param name="Size">In canvas units.</param>
public sealed record DeviceMetrics(float WScale, float HScale, Vector2 Size, Vector2 Offset = default, SystemAdaptation? Adaptation = null)
{
    /// <summary>How much larger the player's system shows texts; 1 when nobody knows.</summary>
    public float TextScale => Adaptation?.TextScaleFactor ?? SystemAdaptation.GlobalTextScaleFactor ?? 1;
}

/// <summary>What the player's system asks of a layout.</summary>
/// <param name="TextScaleFactor">Null when it is unknown.</param>
/// <param name="Measurement">The screen to design for; without one, the whole.</param>
public sealed record SystemAdaptation(float? TextScaleFactor = null, DisplayMeasurement? Measurement = null)
{
    static readonly Engine.Static<SystemAdaptation> _default = new();

    /// <summary>Counts for whatever is measured without an adaptation of its own. None until a host sets it.</summary>
    public static SystemAdaptation? DefaultSystemAdaptation
    {
        get => _default.Value;
        set => _default.Value = value;
    }

    public static float? GlobalTextScaleFactor => DefaultSystemAdaptation?.TextScaleFactor;

    public Vector2 GetScreenSize() => (Measurement ?? DisplayMeasurement.Standard).Measure();
}

/// <summary>Says how large the screen is that layouts are designed for.</summary>
public abstract class DisplayMeasurement
{
    public static readonly DisplayMeasurement Standard = new StandardMeasurement();
    public static readonly DisplayMeasurement Landscape75 = new LandscapeShrinkMeasurement(0.75f);

    public abstract Vector2 Measure();
}

public sealed class StandardMeasurement : DisplayMeasurement
{
    public override Vector2 Measure() => DisplayMetric.Get().ScreenSize;
}

/// <summary>On a screen that lies on its side, an upright part of it.</summary>
public sealed class LandscapeShrinkMeasurement(float shrinkRatio) : DisplayMeasurement
{
    public override Vector2 Measure()
    {
        var screen = DisplayMetric.Get().ScreenSize;
        return screen.X > screen.Y ? new Vector2(screen.Y, screen.X) * shrinkRatio : screen;
    }
}
