using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>A measured area, and how much larger it is than the design.</summary>
/// <param name="Size">In canvas units.</param>
public sealed record DeviceMetrics(float WScale, float HScale, Vector2 Size, SystemAdaptation? Adaptation = null)
{
    /// <summary>How much larger the player's system shows texts; 1 when nobody knows.</summary>
    public float TextScale => Adaptation?.TextScaleFactor ?? SystemAdaptation.DefaultSystemAdaptation?.TextScaleFactor ?? 1;
}

/// <summary>What the player's system asks of a layout.</summary>
/// <param name="TextScaleFactor">Null when it is unknown.</param>
/// <param name="LandscapeShrink">On a screen that lies on its side layouts are designed for an upright part of it: this part. Null for the whole.</param>
public sealed record SystemAdaptation(float? TextScaleFactor = null, float? LandscapeShrink = null)
{
    static readonly Engine.Static<SystemAdaptation> _default = new();

    /// <summary>Counts for whatever is measured without an adaptation of its own. None until a host sets it.</summary>
    public static SystemAdaptation? DefaultSystemAdaptation
    {
        get => _default.Value;
        set => _default.Value = value;
    }

    /// <summary>The screen to design for.</summary>
    public Vector2 GetScreenSize()
    {
        var screen = DisplayMetric.Get().ScreenSize;
        return LandscapeShrink is { } part && screen.X > screen.Y ? new Vector2(screen.Y, screen.X) * part : screen;
    }
}
