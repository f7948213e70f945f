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

    /// <summary>Arrow id, and the touch in virtual pixels. Comes right before <see cref="SegmenClick"/>.</summary>
    public const string LevelSegmentClickWithScreenPos = "LevelSegmentClickWithScreenPos";

    /// <summary>Arrow id. An arrow is being held.</summary>
    public const string LevelSegmentLongPress = "LevelSegmentLongPress";

    /// <summary>None. The finger that held an arrow went elsewhere.</summary>
    public const string LevelSegmentCancelLongPress = "LevelSegmentCancelLongPress";

    /// <summary>None. The finger that held an arrow was lifted.</summary>
    public const string LevelSegmentFinishLongPress = "LevelSegmentFinishLongPress";

    /// <summary>None. A held arrow shows its ray.</summary>
    public const string SegmentBePressed = "SegmentBePressed";

    /// <summary>How many arrows to leave, 0 or 1. Lets arrows escape by themselves.</summary>
    public const string LevelCheatRemove = "LevelCheatRemove";

    /// <summary>Whether the rays of all arrows are shown.</summary>
    public const string UpdateInGameHashState = "UpdateInGameHashState";

    /// <summary>How many arrows have left before this one.</summary>
    public const string LevelSegmentSuccessEscapeStarted = "LevelSegmentSuccessEscapeStarted";

    /// <summary>1 for an arrow's first block, else 0.</summary>
    public const string SegmentMisClick = "SegmentMisClick";

    /// <summary>Whether it is the arrow's first block, and whether no life is left.</summary>
    public const string LevelSegmentBeenBlocked = "LevelSegmentBeenBlocked";

    /// <summary>Whether the player may move the board.</summary>
    public const string SetCameraAbleToMove = "SetCameraAbleToMove";

    /// <summary>Whether the player may zoom the board.</summary>
    public const string SetCameraAbleToZoom = "SetCameraAbleToZoom";

    /// <summary>None. The player zooms, in or out.</summary>
    public const string ZoomOutInLevel = "ZoomOutInLevel";

    /// <summary>None. The board was moved or zoomed.</summary>
    public const string AfterChangeCameraViewInLevel = "AfterChangeCameraViewInLevel";

    /// <summary>None. The camera went to the arrows by itself.</summary>
    public const string CameraAutoTrack = "CameraAutoTrack";

    /// <summary><see cref="Levels.Level"/>. Its entry is over; a tutorial may begin.</summary>
    public const string TryShowTutorialOfLevel = "TryShowTutorialOfLevel";

    /// <summary>Name of the widget that was pressed, as tutorials know it.</summary>
    public const string TutorialUiElementClick = "TutorialUiElementClick";

    /// <summary><see cref="Levels.Level"/>. Its tutorial, if any, must go.</summary>
    public const string TryHideTutorialOfLevel = "TryHideTutorialOfLevel";

    /// <summary>Whether the hint button shows, and whether it comes and goes with an animation.</summary>
    public const string LevelInGameHint = "LevelInGameHint";

    /// <summary><see cref="Levels.Level"/>. A hint is being shown.</summary>
    public const string LevelUseHint = "LevelUseHint";

    /// <summary>What the player took to get on: "hint".</summary>
    public const string UseLevelPropBtn = "UseLevelPropBtn";

    /// <summary>Whether the player has switched the rays of all arrows on.</summary>
    public const string UseLevelHashBtn = "UseLevelHashBtn";

    /// <summary>None. The rays of all arrows were switched on.</summary>
    public const string OpenLevelHashLines = "OpenLevelHashLines";

    /// <summary>Seconds. The mask over the board comes.</summary>
    public const string InGameMaskFadeIn = "InGameMaskFadeIn";

    /// <summary>Seconds. The mask over the board goes.</summary>
    public const string InGameMaskFadeOut = "InGameMaskFadeOut";

    /// <summary>Whether the interface around the board is shown.</summary>
    public const string InGameUiVisible = "InGameUiVisible";

    /// <summary>None.</summary>
    public const string TutorialViewShow = "TutorialViewShow";

    /// <summary>None.</summary>
    public const string TutorialViewHide = "TutorialViewHide";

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

    /// <summary><see cref="Levels.Level"/>, the coins as a long, and what they paid for: "revive".</summary>
    public const string LevelSpendCoin = "LevelSpendCoin";

    /// <summary>None. The player's coins have changed and are stored.</summary>
    public const string CoinChanged = "CoinChanged";

    /// <summary>None. Settings from afar were fetched.</summary>
    public const string RemoteConfigsUpdate = "RemoteConfigsUpdate";

    /// <summary>Name of a popup that offers something.</summary>
    public const string ShowPopup = "ShowPopup";

    /// <summary>Name of the popup, and what the player has chosen in it.</summary>
    public const string ClosePopup = "ClosePopup";

    /// <summary>None. All colours must be taken anew.</summary>
    public const string ThemeChanged = "ThemeChanged";

    /// <summary>None. The player has chosen another theme.</summary>
    public const string SwitchTheme = "SwitchTheme";

    /// <summary>Whether sound is now on. The player has switched it.</summary>
    public const string UseSoundSwitch = "UseSoundSwitch";

    /// <summary>Whether vibration is now on. The player has switched it.</summary>
    public const string UseVibrationSwitch = "UseVibrationSwitch";

    /// <summary><see cref="DeliveryFallbackSelectionInfo"/>. Another level was taken for one that was not there.</summary>
    public const string LevelDeliveryFallbackSelected = "LevelDeliveryFallbackSelected";

    /// <summary><see cref="SequenceResolvedInfo"/>. Tells once for each track which levels this launch plays.</summary>
    public const string LevelSequenceResolved = "LevelSequenceResolved";
}
