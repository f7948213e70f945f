using Pelko;

namespace QXGame;

/// <summary>Under which keys the player's progress is stored.</summary>
public static class DataPropertyKeys
{
    public static readonly PropertyKey FirstLoginTime = PropertyKey.General("first_login_time");
    public static readonly PropertyKey Coins = PropertyKey.General("coins");
    public static readonly PropertyKey HintCount = PropertyKey.General("hint_count");

    public static readonly PropertyKey LevelIndex = PropertyKey.General("level_index");
    public static readonly PropertyKey LevelId = PropertyKey.General("level_id");
    public static readonly PropertyKey LevelState = PropertyKey.General("level_state");
    public static readonly PropertyKey LevelLives = PropertyKey.General("level_lives");
    public static readonly PropertyKey RemainingSegments = PropertyKey.General("remaining_segments");
    public static readonly PropertyKey BlockedSegments = PropertyKey.General("blocked_segments");
    public static readonly PropertyKey InsertedLoopLevel = PropertyKey.General("inserted_loop_level");
    public static readonly PropertyKey UsedLoopLevel = PropertyKey.General("used_loop_level");
    public static readonly PropertyKey CurrentLoopLevel = PropertyKey.General("current_loop_level");
    public static readonly PropertyKey LevelHasProgress = PropertyKey.General("level_has_progress");

    public static readonly PropertyKey FinishedTutorials = PropertyKey.General("finished_tutorials");

    public static readonly PropertyKey RatedCount = PropertyKey.General("rated_count");
    public static readonly PropertyKey RateOff = PropertyKey.General("rate_off");
    public static readonly PropertyKey LastRatingTime = PropertyKey.General("last_rating_time");
}
