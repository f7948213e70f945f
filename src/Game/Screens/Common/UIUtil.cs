using Engine;

namespace QXGame;

/// <summary>What all screens share: the kind of device, safe clicks, and ways between screen, canvas and world.</summary>
public static class UIUtil
{
    public const int PhoneBannerHeightDp = 50;
    public const int TabletBannerHeightDp = 90;

    public static bool IsTablet() => Device.IsTablet;

    /// <summary>Height of the advertisement strip above the safe area's lower edge.</summary>
    public static float GetBannerHeightDp() => IsTablet() ? TabletBannerHeightDp : PhoneBannerHeightDp;

    /// <summary>Pixels in a density-independent pixel (dp).</summary>
    public static float GetScreenDensity() => Screen.Dpi / 160;

    /// <summary>In pixels from the lower edge of the screen.</summary>
    public static float GetBannerHeightPx() => GetBannerHeightDp() * GetScreenDensity() + Screen.SafeArea.Y;
}
