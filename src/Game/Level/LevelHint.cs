using System.Globalization;
using TQ;

namespace QXGame;

/// <summary>Offers a hint to a player who has not moved an arrow for a while, and measures how long each move was thought about.</summary>
public sealed class LevelHint
{
    const string DebugLine = "Hint";

    float _hintTime, _thinkingTime, _hintThreshold;
    bool _hintCheck, _hintActive;
    bool _inGameUiVisible, _tutorialVisible;

    public void Init()
    {
        // The player's progress has heard of the level by then, and no time counts before.
        GameEvent.LevelReadyToPlay.Add(StartHintCheck, this);
        GameEvent.LevelFinished.Add(_ => StopHintCheck(), this);
        GameEvent.LevelFailed.Add(StopHintCheck, this);
        GameEvent.LevelRevive.Add(_ => StartHintCheck(), this);
        GameEvent.InGameUiVisible.Add(visible => _inGameUiVisible = visible, this);
        GameEvent.TutorialViewShow.Add(() => _tutorialVisible = true, this);
        GameEvent.TutorialViewHide.Add(() => _tutorialVisible = false, this);
        GameEvent.LevelSegmentSuccessEscapeStarted.Add(_ => DisappearHintAndRestartTimer(), this);
        GameEvent.LevelPlayHint.Add(PlayHint, this);
        TimeGUIView.Register(DebugLine, () => string.Create(CultureInfo.InvariantCulture, $"HintTime: {_hintTime:F1}"));
    }

    public void CleanUp()
    {
        App.Event.RemoveEventTarget(this);
        TimeGUIView.Unregister(DebugLine);
    }

    /// <summary>Seconds since the last progress.</summary>
    public float GetThinkingTime() => _thinkingTime;

    public void Tick(float deltaTime)
    {
        _thinkingTime += deltaTime;
        if (!_hintCheck || _hintActive || !_inGameUiVisible || _tutorialVisible)
            return;
        _hintTime += deltaTime;
        if (_hintTime < _hintThreshold)
            return;
        _hintActive = true;
        Tell(true, true);
    }

    void StartHintCheck()
    {
        var config = RemoteConfigsManager.Instance.GetConfig<MainGameConfig>();
        Restart();
        _hintCheck = GameProfile.Instance.MainLineProfile.GetCurrentLevelIndex(out _) + 1 >= config.hint_start_level;
        _hintThreshold = config.hint_display_time;
        Tell(false, false);
    }

    void StopHintCheck()
    {
        Restart();
        _hintCheck = false;
        Tell(false, false);
    }

    void DisappearHintAndRestartTimer()
    {
        Restart();
        Tell(false, true);
    }

    void Restart()
    {
        _hintTime = _thinkingTime = 0;
        _hintActive = false;
    }

    void PlayHint()
    {
        _thinkingTime = 0;
        LevelWorld.Instance.PlayRemovableHint();
    }

    static void Tell(bool show, bool animate) => GameEvent.LevelInGameHint.Raise(show, animate);
}
