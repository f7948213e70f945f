namespace Pelko.UI;

public enum DeviceType
{
    Phone,
    Pad,
}

/// <summary>The screens that sizes are designed for, in units.</summary>
public static class UIDefine
{
    public const int PHONE_SCREEN_DESIGN_WIDTH = 1080;
    public const int PHONE_SCREEN_DESIGN_HEIGHT = 2340;
    public const int PAD_SCREEN_DESIGN_WIDTH = 1560;
    public const int PAD_SCREEN_DESIGN_HEIGHT = 2048;
    public const float BOTTOM_BANNER_HEIGHT = 174;

    /// <summary>A screen at least this wide for its height counts as a tablet.</summary>
    public const float DEVICES_ASPECT_RATIO = 0.6f;
}
