using Engine;

namespace QXGame;

/// <summary>Switches for trying things out, which the game obeys. Those that act at a start are kept for the next; all others last until the game ends.</summary>
public static class QxDebugVars
{
    public static readonly string ClearPackageCacheKey = "qx_clear_package_cache";
    public static readonly string FailDownloadLevelBundleKey = "qx_fail_download_level_bundle";
    public static readonly string LevelJsonBaseUrlKey = "qx_level_json_base_url";
    public static readonly string MainLineSequenceIdKey = "qx_mainline_sequence_id";
    public static readonly string DailySequenceIdKey = "qx_daily_sequence_id";

    static readonly Static<Switches> _switches = new();

    /// <summary>The next start deletes what was downloaded for the package with the levels, and switches this off.</summary>
    public static bool ClearPackageCache
    {
        get => Preferences.GetInt(ClearPackageCacheKey) == 1;
        set => Keep(ClearPackageCacheKey, value);
    }

    /// <summary>Lets every level from afar fail to come.</summary>
    public static bool FailDownloadLevelBundle
    {
        get => Preferences.GetInt(FailDownloadLevelBundleKey) == 1;
        set => Keep(FailDownloadLevelBundleKey, value);
    }

    /// <summary>Takes the place of the configured hosts to get levels from; the built-in one still stands in for it. Blank for none.</summary>
    public static string LevelJsonBaseUrl
    {
        get => Preferences.GetString(LevelJsonBaseUrlKey);
        set => Keep(LevelJsonBaseUrlKey, value);
    }

    /// <summary>Takes the place of the configured sequence; blank for none.</summary>
    public static string MainLineSequenceId
    {
        get => Preferences.GetString(MainLineSequenceIdKey);
        set => Keep(MainLineSequenceIdKey, value);
    }

    /// <summary>Takes the place of the configured sequence of daily levels; blank for none.</summary>
    public static string DailySequenceId
    {
        get => Preferences.GetString(DailySequenceIdKey);
        set => Keep(DailySequenceIdKey, value);
    }

    /// <summary>Shows no advertisements; those that bring a reward count as seen.</summary>
    public static ref bool SkipAds => ref Current.SkipAds;

    /// <summary>Leaves out the buttons for rays and hints.</summary>
    public static ref bool SimpleUI => ref Current.SimpleUI;

    /// <summary>Gives the reward of an advertisement whatever became of it.</summary>
    public static ref bool FakeRewardedAdsSuccess => ref Current.FakeRewardedAdsSuccess;

    /// <summary>Whether the screen flashes when a life is lost.</summary>
    public static ref bool ShowLoseLifeEffect => ref Current.ShowLoseLifeEffect;

    /// <summary>In the player's folder; shown in place of each trapped cat.</summary>
    public static ref string? CustomCatVideoFileName => ref Current.CustomCatVideoFileName;

    public static ref float CustomCatVideoScale => ref Current.CustomCatVideoScale;

    /// <summary>In the player's folder; shown by the testers' view over the level.</summary>
    public static ref string? CustomLogoFileName => ref Current.CustomLogoFileName;

    static Switches Current => _switches.GetOrMake(static () => new Switches());

    static void Keep(string key, bool isOn)
    {
        Preferences.Set(key, isOn ? 1 : 0);
        Preferences.Save();
    }

    static void Keep(string key, string text)
    {
        Preferences.Set(key, text);
        Preferences.Save();
    }

    sealed class Switches
    {
        public bool SkipAds, SimpleUI, FakeRewardedAdsSuccess, ShowLoseLifeEffect = true;
        public string? CustomCatVideoFileName, CustomLogoFileName;
        public float CustomCatVideoScale = 1;
    }
}
