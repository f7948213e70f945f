using Engine;

namespace QXGame;

/// <summary>Switches for trying things out. They last until the game ends.</summary>
public static class QxDebugVars
{
    static readonly Static<Switches> _switches = new();

    /// <summary>Leaves out the buttons for rays and hints.</summary>
    public static bool SimpleUI
    {
        get => Current.SimpleUI;
        set => Current.SimpleUI = value;
    }

    /// <summary>Whether the screen flashes when a life is lost.</summary>
    public static bool ShowLoseLifeEffect
    {
        get => Current.ShowLoseLifeEffect;
        set => Current.ShowLoseLifeEffect = value;
    }

    /// <summary>Lets every level from afar fail to come.</summary>
    public static bool FailDownloadLevelBundle
    {
        get => Current.FailDownloadLevelBundle;
        set => Current.FailDownloadLevelBundle = value;
    }

    /// <summary>The only host to get levels from; blank for the configured ones.</summary>
    public static string LevelJsonBaseUrl
    {
        get => Current.LevelJsonBaseUrl;
        set => Current.LevelJsonBaseUrl = value;
    }

    /// <summary>Takes the place of the configured sequence, like the next; blank for none.</summary>
    public static string MainLineSequenceId
    {
        get => Current.MainLineSequenceId;
        set => Current.MainLineSequenceId = value;
    }

    public static string DailySequenceId
    {
        get => Current.DailySequenceId;
        set => Current.DailySequenceId = value;
    }

    /// <summary>Shows no advertisements; those that bring a reward count as seen.</summary>
    public static bool SkipAds
    {
        get => Current.SkipAds;
        set => Current.SkipAds = value;
    }

    /// <summary>Gives the reward of an advertisement whatever became of it.</summary>
    public static bool FakeRewardedAdsSuccess
    {
        get => Current.FakeRewardedAdsSuccess;
        set => Current.FakeRewardedAdsSuccess = value;
    }

    static Switches Current => _switches.GetOrMake(static () => new Switches());

    sealed class Switches
    {
        public bool SimpleUI { get; set; }

        public bool ShowLoseLifeEffect { get; set; } = true;

        public bool FailDownloadLevelBundle { get; set; }

        public string LevelJsonBaseUrl { get; set; } = "";

        public string MainLineSequenceId { get; set; } = "";

        public string DailySequenceId { get; set; } = "";

        public bool SkipAds { get; set; }

        public bool FakeRewardedAdsSuccess { get; set; }
    }
}
