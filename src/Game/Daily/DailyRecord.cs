using Levels;

namespace QXGame;

/// <summary>A day's level and where the player stands in it. Players have these names, in this order, on their disks.</summary>
public sealed class DailyRecord
{
    const float LeastShown = 0.01f;

    public int LevelId { get; set; }

    /// <summary>Won once, whatever came after.</summary>
    public bool Cleared { get; set; }

    public MainLineState State { get; set; }

    public int Lives { get; set; } = LevelMisc.LevelNormalLives;

    /// <summary>How many arrows the level began with.</summary>
    public int TotalSegments { get; set; }

    /// <summary>Ids of the arrows still on the board.</summary>
    public List<int> Remaining { get; set; } = [];

    /// <summary>Ids of the arrows that have already cost their life.</summary>
    public List<int> Blocked { get; set; } = [];

    /// <summary>An arrow was tapped since the level began.</summary>
    public bool HasProgress { get; set; }

    public int PlayCount { get; set; }

    public int FailRestarts { get; set; }

    /// <summary>From 0, not begun, to 1, won once. What has begun is never shown as either.</summary>
    public float GetProgress()
    {
        if (Cleared)
            return 1;
        if (State != MainLineState.InProgress)
            return 0;
        float part = TotalSegments > 0 ? (TotalSegments - Remaining.Count) / (float)TotalSegments : 0;
        return Math.Clamp(part, LeastShown, 1 - LeastShown);
    }
}
