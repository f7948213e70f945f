using System.Drawing;
using System.Numerics;
using Engine;
using Color = Engine.Color;

namespace Pelko.UI;

/// <summary>The screen as the toolkit sees it, and small help for widgets.</summary>
public static class UIUtils
{
    sealed class Resolutions
    {
        public Vector2 Design, Fixed;
    }

    static readonly Static<Resolutions> _current = new();

    static Resolutions Current => _current.GetOrMake(static () => new Resolutions());

    /// <summary>In pixels.</summary>
    public static int GetScreenWidth() => Screen.Width;

    /// <inheritdoc cref="GetScreenWidth"/>
    public static int GetScreenHeight() => Screen.Height;

    public static DeviceType GetDeviceType() => (float)Screen.Width / Screen.Height >= UIDefine.DEVICES_ASPECT_RATIO ? DeviceType.Pad : DeviceType.Phone;

    /// <summary>Takes the design of this kind of device.</summary>
    public static void SetDesignResolution() => Current.Design = GetDeviceType() == DeviceType.Pad
        ? new Vector2(UIDefine.PAD_SCREEN_DESIGN_WIDTH, UIDefine.PAD_SCREEN_DESIGN_HEIGHT)
        : new Vector2(UIDefine.PHONE_SCREEN_DESIGN_WIDTH, UIDefine.PHONE_SCREEN_DESIGN_HEIGHT);

    /// <summary>Zero before <see cref="SetDesignResolution"/>.</summary>
    public static Vector2 GetDesignResolution() => Current.Design;

    /// <summary>Works out how large the screen is in a canvas' units; without a scaler, in those of the design.</summary>
    public static void SetFixedResolution(CanvasScaler? scaler)
    {
        bool keepsHeight = scaler is null ? GetDeviceType() == DeviceType.Pad : scaler.Match != 0;
        var design = scaler?.reference ?? Current.Design;
        Current.Fixed = new Vector2(Screen.Width, Screen.Height) * (keepsHeight ? design.Y / Screen.Height : design.X / Screen.Width);
    }

    /// <summary>Zero before <see cref="SetFixedResolution"/>.</summary>
    public static Vector2 GetFixedResolution() => Current.Fixed;

    public static void OnClick(Button button, Action callback) => button.AddListener(callback);

    /// <summary>What no notch covers, in pixels from the bottom left.</summary>
    public static RectangleF GetDeviceSafeArea() => Screen.SafeArea;

    /// <summary>Turns the safe area, made smaller by a padding, into anchors.</summary>
    /// <param name="pixelRect">What the anchors refer to.</param>
    /// <param name="padding">Its X is left free on the right, Y at the top, the width on the left and the height at the bottom.</param>
    /// <param name="openBottom">Reaches down to the edge of the screen.</param>
    public static void BuildSafeArea(
        RectangleF screenSafeArea, RectangleF pixelRect, RectangleF padding, bool openBottom, ref Vector2 anchorMin, ref Vector2 anchorMax)
    {
        var size = pixelRect.Size.ToVector2();
        var start = new Vector2(screenSafeArea.X + padding.Width, screenSafeArea.Y + padding.Height);
        var extent = new Vector2(screenSafeArea.Width - padding.X - padding.Width, screenSafeArea.Height - padding.Y - padding.Height);
        anchorMax = (start + extent) / size;
        anchorMin = start / size * (openBottom ? Vector2.UnitX : Vector2.One);
        Log.I($"Applied SafeArea: {screenSafeArea} of {Screen.Width} x {Screen.Height}, anchors {anchorMin} to {anchorMax}");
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
