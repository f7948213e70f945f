using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where the virtual screen's picture lies in a window.</summary>
/// <param name="Area">In the window's pixels, from the top left.</param>
public readonly record struct Letterbox(ScreenSpec Screen, SKRectI Area)
{
    public static Letterbox Fit(ScreenSpec screen, int width, int height)
    {
        double scale = Math.Min((double)width / screen.Width, (double)height / screen.Height);
        int shownWidth = Math.Max((int)Math.Round(screen.Width * scale), 1);
        int shownHeight = Math.Max((int)Math.Round(screen.Height * scale), 1);
        return new Letterbox(screen, SKRectI.Create((width - shownWidth) / 2, (height - shownHeight) / 2, shownWidth, shownHeight));
    }

    /// <summary>The virtual pixel, from the bottom left, under a pixel of the window; beside the picture it lies beyond the screen.</summary>
    public Vector2 ToScreen(float x, float y) =>
        new((x - Area.Left) * Screen.Width / Area.Width, (Area.Bottom - y) * Screen.Height / Area.Height);

    /// <summary>The window's pixel, from the top left, that shows a virtual one.</summary>
    public Vector2 ToWindow(float x, float y) =>
        new(Area.Left + x * Area.Width / Screen.Width, Area.Bottom - y * Area.Height / Screen.Height);
}
