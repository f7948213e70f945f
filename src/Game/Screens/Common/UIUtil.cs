using Engine;

namespace QXGame;

/// <summary>What all screens share: the kind of device, safe clicks, and ways between screen, canvas and world.</summary>
public static class UIUtil
{
    public const int PhoneBannerHeightDp = 50;
    public const int TabletBannerHeightDp = 90;

    public static bool IsTablet() => Device.IsTablet;
}
