namespace QXGame;

/// <summary>Keys of the texts that code puts on the screen. Those that templates show stand in the templates.</summary>
public static class QxTranslationKey
{
    public const string RateAdviceSorryTitle = "rate/advice_sorry_title";
    public const string RateAdviceSorryDesc = "rate/advice_sorry_desc";
    public const string RateAdviceThankTitle = "rate/thank_title";
    public const string RateAdviceThankDesc = "rate/advice_thank_desc";
    public const string RewardAdsFailedToLoad = "ads/failed_to_load";
    public const string CommonContinue = "common/continue";
    public const string CommonPlay = "common/play";
    public const string CommonReplay = "common/replay";
    public const string CommonStart = "common/start";
    public const string CommonCompleted = "common/completed";
    public const string HintCoinCostDescKey = "common/get";
    public const string CoinsNotEnoughKey = "common/not_enough_coins";
    public const string NetWorkNoConnectKey = "network/no_connect";
    public const string LinkNotOpened = "link/not_opened";
    public const string ProgressRestored = "progress/restored";
    public const string ProgressUnreadable = "progress/unreadable";
    public const string ProgressUnsaved = "progress/unsaved";

    /// <summary>{month} and {year} are those of the trophy.</summary>
    public const string DailyChallengeCompleteDesc = "daily_challenge/complete_desc";
    public const string MainPageDailyChallengeComingSoon = "main_page/coming_soon";

    /// <summary>{0} is the version.</summary>
    public const string SettingsVersion = "settings/version";

    /// <summary>{0} is the level that unlocks it.</summary>
    public const string MainPageDailyChallengeUnlockDesc = "main_page/daily_unlock_desc";

    /// <summary>January comes first.</summary>
    public static readonly string[] MonthNames =
    [
        "months/January", "months/February", "months/March", "months/April", "months/May", "months/June",
        "months/July", "months/August", "months/September", "months/October", "months/November", "months/December",
    ];
}
