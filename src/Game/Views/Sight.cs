namespace QXGame;

/// <summary>What the player sees, and what they tap to see more.</summary>
public enum Sight
{
    Home,

    /// <summary>The way home from a level was tapped.</summary>
    HomeButton,

    /// <summary>Today on the home page.</summary>
    DailyEntry,
    DailyEntryTap,

    /// <summary>A month of the daily challenge.</summary>
    Calendar,
    DayTap,
    Awards,
    AwardsTap,

    /// <summary>The trophy of a whole month.</summary>
    Trophy,
    TrophyTap,
}
