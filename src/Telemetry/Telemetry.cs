namespace QXGame;

/// <summary>Hears the game and reports what happens in it. The game doesn't know of it, and plays as well without.</summary>
public static class Telemetry
{
    /// <summary>Listens from now on until the game ends. To be called right after the boot, so that reports come before rewards.</summary>
    public static void Begin()
    {
        LevelCounts.Instance.Init();
        Analytics.Instance.Init();
        MainLineLevelAnalytics.Instance.Init();
        DailyLevelAnalytics.Instance.Init();
        InterstitialJourneyTracker.Instance.Init();
        QxCrashReporter.Instance.Init();
        LevelDeliveryAnalytics.Instance.Init();
        ScreenAnalytics.Instance.Init();
    }
}
