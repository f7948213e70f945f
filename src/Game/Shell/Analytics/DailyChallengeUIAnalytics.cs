namespace QXGame;

/// <summary>Tells the analytics how players come to the daily challenge. Nothing is recorded yet.</summary>
public static class DailyChallengeUIAnalytics
{
    /// <param name="dateKey">The day as yyyymmdd.</param>
    public static void LogDailyChalImp(int dateKey)
    {
    }

    /// <inheritdoc cref="LogDailyChalImp"/>
    public static void LogDailyChalClk(int dateKey)
    {
    }
}
