namespace QXGame;

/// <summary>The names under which the parts of the game talk over <c>App.Event</c>, with the arguments that each carries.</summary>
public static class GameEvent
{
    /// <summary><see cref="Levels.PlayContext"/>. A run of play begins; the director of its mode answers.</summary>
    public const string EnterGameplay = "EnterGameplay";

    /// <summary>None. The run of play has ended.</summary>
    public const string LeaveGameplay = "LeaveGameplay";

    /// <summary>None. The player wants to leave the level for the home page.</summary>
    public const string BackToHome = "BackToHome";

    /// <summary>None. The home page's play button.</summary>
    public const string StartGame = "StartGame";

    /// <summary>None. On to the level after the one just won.</summary>
    public const string EnterNextLevel = "EnterNextLevel";

    /// <summary>None. The lost level once more from its start.</summary>
    public const string LevelFailedRestart = "LevelFailedRestart";

    /// <summary>None. The lost level goes on with new lives.</summary>
    public const string LevelFailedPlayOn = "LevelFailedPlayOn";

    /// <summary>Level index. The player gave a lost level up.</summary>
    public const string LevelFailedAndGiveUp = "LevelFailedAndGiveUp";

    /// <summary>None. The player asks for a hint.</summary>
    public const string LevelPlayHint = "LevelPlayHint";

    /// <summary><see cref="Levels.QxEventLevelStartedParam"/>. The level is built; its entry may still be running.</summary>
    public const string LevelStarted = "LevelStarted";

    /// <summary>None. Taps count from now on.</summary>
    public const string LevelReadyToPlay = "LevelReadyToPlay";

    /// <summary>Level index. The last arrow has left; the ending still runs.</summary>
    public const string LevelFinished = "LevelFinished";

    /// <summary><see cref="Levels.QxEventLevelCompletedParam"/>. The ending is over, the result may be shown.</summary>
    public const string PlayLevelSuccess = "PlayLevelSuccess";

    /// <summary>None. The last life is gone.</summary>
    public const string LevelFailed = "LevelFailed";

    /// <summary>Level index. New lives were given.</summary>
    public const string LevelRevive = "LevelRevive";

    /// <summary>None. Play goes on after new lives.</summary>
    public const string LevelContinuePlay = "LevelContinuePlay";

    /// <summary>None. There is no level left to play.</summary>
    public const string PlayLevelComingSoon = "PlayLevelComingSoon";

    /// <summary>Level tag. A level that was delivered can't be read any more.</summary>
    public const string LevelDeliveryAssetUnavailable = "LevelDeliveryAssetUnavailable";

    /// <summary>Level tag. A level could not be started.</summary>
    public const string LevelRuntimeFailed = "LevelRuntimeFailed";

    /// <summary>Arrow id. An arrow was tapped.</summary>
    public const string SegmenClick = "SegmenClick";

    /// <summary>Arrow id. An arrow is on its way out; its cells still count as taken.</summary>
    public const string LevelSegmentRemove = "LevelSegmentRemove";

    /// <summary>Arrow id, and whether it now counts as blocked.</summary>
    public const string LevelUpdateBlockedSegments = "LevelUpdateBlockedSegments";

    /// <summary>Lives left.</summary>
    public const string UpdateInGameLivesCount = "UpdateInGameLivesCount";

    /// <summary>None. A tap has cost a life.</summary>
    public const string LoseLivesInGame = "LoseLivesInGame";

    /// <summary><see cref="Levels.Level"/> and the coins, as a long, that winning it brought.</summary>
    public const string LevelEarnCoin = "LevelEarnCoin";

    /// <summary>None. The player's coins have changed and are stored.</summary>
    public const string CoinChanged = "CoinChanged";

    /// <summary>None. Settings from afar were fetched.</summary>
    public const string RemoteConfigsUpdate = "RemoteConfigsUpdate";

    /// <summary>None. All colours must be taken anew.</summary>
    public const string ThemeChanged = "ThemeChanged";

    /// <summary><see cref="DeliveryFallbackSelectionInfo"/>. Another level was taken for one that was not there.</summary>
    public const string LevelDeliveryFallbackSelected = "LevelDeliveryFallbackSelected";

    /// <summary><see cref="SequenceResolvedInfo"/>. Tells once for each track which levels this launch plays.</summary>
    public const string LevelSequenceResolved = "LevelSequenceResolved";
}
