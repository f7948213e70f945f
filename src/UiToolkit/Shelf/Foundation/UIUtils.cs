using System.Drawing;
using System.Numerics;
using Engine;
using Color = Engine.Color;

namespace Pelko.UI;

/// <summary>The screen as the toolkit sees it, and small help for widgets.</summary>
public static class UIUtils
{
    public static DeviceType GetDeviceType() => (float)Screen.Width / Screen.Height >= UIDefine.DEVICES_ASPECT_RATIO ? DeviceType.Pad : DeviceType.Phone;

    /// <summary>The screen that sizes are designed for on this kind of device, in units.</summary>
    public static Vector2 GetDesignResolution() => GetDeviceType() == DeviceType.Pad
        ? new Vector2(UIDefine.PAD_SCREEN_DESIGN_WIDTH, UIDefine.PAD_SCREEN_DESIGN_HEIGHT)
        : new Vector2(UIDefine.PHONE_SCREEN_DESIGN_WIDTH, UIDefine.PHONE_SCREEN_DESIGN_HEIGHT);

    /// <summary>How large the canvas is that a node lies on, in its own units; zero where there is none.</summary>
    public static Vector2 GetCanvasSize(Node node) =>
        node.GetAbove<Canvas>()?.Root.Node.Rect is { } canvas ? new Vector2(canvas.Width, canvas.Height) : Vector2.Zero;

    /// <summary>Has a rectangle in the middle of the screen reach from the lower edge up to what a notch leaves.</summary>
    public static void FitBelowNotch(Rect frame)
    {
        float scale = 1 / (frame.Canvas?.ScaleFactor ?? 1);
        var safe = Screen.SafeArea;
        frame.AnchoredPosition = new Vector2(0, (safe.Bottom - Screen.Height) / 2) * scale;
        frame.SetSize(safe.Width * scale, safe.Bottom * scale);
    }

    /// <summary>Turns the safe area, made smaller by a padding, into anchors.</summary>
    /// <param name="pixelRect">What the anchors refer to.</param>
    /// <param name="padding">Its X is left free on the right, Y at the top, the width on the left and the height at the bottom.</param>
    /// <param name="openBottom">Reaches down to the edge of the screen.</param>
    public static (Vector2 AnchorMin, Vector2 AnchorMax) BuildSafeArea(RectangleF screenSafeArea, RectangleF pixelRect, RectangleF padding, bool openBottom)
    {
        var size = pixelRect.Size.ToVector2();
        var start = new Vector2(screenSafeArea.X + padding.Width, screenSafeArea.Y + padding.Height);
        var end = new Vector2(screenSafeArea.Right - padding.X, screenSafeArea.Bottom - padding.Y);
        var (anchorMin, anchorMax) = (start / size * (openBottom ? Vector2.UnitX : Vector2.One), end / size);
        Log.I($"""
            Applied SafeArea:
             Screen.orientation: {DisplayMetric.Get().Orientation}
             Screen.safeArea.position: {screenSafeArea.Location}
             Screen.safeArea.size: {screenSafeArea.Size}
             Screen.width / height: ({Screen.Width}, {Screen.Height})
             pixelRect.size: {pixelRect}
             openBottom: {openBottom}
             anchorMin: {anchorMin}
             anchorMax: {anchorMax}
            """);
        return (anchorMin, anchorMax);
    }

    /// <summary>Reads "#RRGGBB" or "RRGGBB"; white, with an error in the log, for anything else.</summary>
    public static Color HexToColor(string text)
    {
        var digits = text.StartsWith('#') ? text[1..] : text;
        if (digits.Length == 6 && Color.TryParse($"#{digits}", out var color))
            return color;
        Log.E(digits.Length == 6 ? $"Error converting hex color: '{text}'" : "Invalid hex color format. Expected format: #RRGGBB or RRGGBB");
        return Color.White;
    }
}
