namespace QXGame;

/// <summary>How daily levels are addressed.</summary>
public static class DailyLevelSourcePolicy
{
    public const string SupportedPrefix = "daily_level_";
}
