using System.Drawing;
using System.Globalization;

namespace Engine;

/// <summary>A virtual phone's screen in pixels; the safe area is measured from the bottom left.</summary>
public sealed record ScreenSpec(int Width = 1080, int Height = 1920, float Dpi = 420)
{
    public RectangleF SafeArea { get; init; } = new(0, 0, Width, Height);

    /// <summary>By itself true from 600 dots of 1/160 inch on the shorter side, or over 7 inches from corner to corner.</summary>
    public bool IsTablet { get; init; } = Math.Min(Width, Height) * 160 / Dpi >= 600 || float.Hypot(Width, Height) / Dpi > 7;

    /// <summary>Reads "1080x2340@440"; the dpi may be left out.</summary>
    /// <exception cref="FormatException">The text has another form or a size below 1.</exception>
    public static ScreenSpec Parse(string text)
    {
        var parts = text.Split('x', '@');
        if (parts.Length is 2 or 3
            && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out int width) && width > 0
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int height) && height > 0)
        {
            if (parts.Length == 2)
                return new ScreenSpec(width, height);
            if (float.TryParse(parts[2], NumberStyles.Float, CultureInfo.InvariantCulture, out float dpi) && dpi > 0)
                return new ScreenSpec(width, height, dpi);
        }
        throw new FormatException($"'{text}' is no screen: write width x height @ dpi, such as 1080x2340@440");
    }
}

/// <summary>The virtual screen that all layout, tap and zoom sizes refer to. The window's own size never matters.</summary>
public static class Screen
{
    static ScreenSpec Spec => Stage.Current.Settings.Screen;

    public static int Width => Spec.Width;

    public static int Height => Spec.Height;

    public static float Dpi => Spec.Dpi;

    /// <summary>The part that no notch or bar covers, in pixels from the bottom left.</summary>
    public static RectangleF SafeArea => Spec.SafeArea;
}
