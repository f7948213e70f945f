using Levels;
using TQ;

namespace QXGame;

/// <summary>
/// Shows each step of the tutorials once in a player's life, when its level can be played, and ends it when the player has done
/// what it shows, when its time is up, or with the level.
/// </summary>
public sealed class Tutorial : Singleton<Tutorial>
{
    readonly Dictionary<int, TutorialConfig> _stepsByLevel = [];
    HashSet<int> _finished = [];
    TutorialConfig? _showing;

    /// <summary>The interface has come in, the level not yet.</summary>
    Level? _waiting;
    CancellationTokenSource? _autoClose;

    static TutorialProfile Profile => GameProfile.Instance.TutorialProfile;

    /// <summary>Takes up settings and progress, and listens from then on.</summary>
    public void Init()
    {
        var sequence = GlobalSettings.Instance.GetLevelMapConfig();
        foreach (var step in GlobalSettings.Instance.TutorialSettings.tutorials.DistinctBy(static step => step.id))
        {
            int level = step.followLevel == FollowLevel.Id ? step.level : sequence?.GetLevelId(step.level - 1) ?? -1;
            if (level > 0)
                _stepsByLevel.TryAdd(level, step);
        }
        _finished = [.. Profile.FinishedTutorials];

        GameEvent.TryShowTutorialOfLevel.Add(OnTryShow, this);
        GameEvent.LevelReadyToPlay.Add(OnReady, this);
        GameEvent.TryHideTutorialOfLevel.Add(_ => Hide(), this);
        GameEvent.LevelFinished.Add(_ => Hide(), this);
        GameEvent.LevelFailed.Add(Hide, this);
        GameEvent.TutorialViewHide.Add(() => Close(false), this);
        GameEvent.LevelSegmentRemove.Add(id => Succeed(step => step.targetType == TargetType.Segment && step.segmentId == id), this);
        GameEvent.ZoomOutInLevel.Add(() => Succeed(static step => step.tutorialType == TutorialType.ZoomOut), this);
        GameEvent.TutorialUiElementClick.Add(key => Succeed(step => step.targetType == TargetType.UiElement && step.uiElement == key), this);
    }

    void OnTryShow(Level level)
    {
        _waiting = level;
        if (!LevelWorld.Instance.IsLevelSwitching)
            OnReady();
    }

    /// <summary>Whatever comes last, the interface or the level, lets the step begin.</summary>
    void OnReady()
    {
        var level = _waiting;
        _waiting = null;
        // Another level may have come meanwhile; and daily levels have the same numbers.
        if (level == LevelWorld.Instance.CurrentLevel && level is { IsLoop: false, AssetPrefix: Level.DefaultAssetPrefix }
            && _stepsByLevel.TryGetValue(level.StaticId, out var step) && !_finished.Contains(step.id))
            Show(step);
    }

    void Show(TutorialConfig step)
    {
        Close(false);
        _showing = step;
        if (!TestDirector.Instance.IsRunning)
        {
            _finished.Add(step.id);
            Profile.OnTutorialFinished(step.id);
        }
        if (step.tutorialType == TutorialType.Tap)
            LetCameraMove(false);
        App.UI.OpenSync<TutorialView>(step);
        GameEvent.ShowTutorial.Raise(step);
        if (step.autoClose <= 0)
            return;
        _autoClose = new CancellationTokenSource();
        Utility.Timer.SetTimeout((int)MathF.Round(step.autoClose * 1000), () => Close(false), _autoClose.Token);
    }

    void Succeed(Func<TutorialConfig, bool> isDone)
    {
        if (_showing is not { } step || !isDone(step))
            return;
        GameEvent.ClickInTutorial.Raise(step, 1);
        Close(true);
    }

    void Hide()
    {
        _waiting = null;
        Close(false);
    }

    void Close(bool success)
    {
        if (_showing is not { } step)
            return;
        _showing = null;
        _autoClose?.Cancel();
        GameEvent.CloseTutorial.Raise();
        LetCameraMove(true);
        GameEvent.TutorialClose.Raise(step, success);
    }

    static void LetCameraMove(bool able)
    {
        GameEvent.SetCameraAbleToMove.Raise(able);
        GameEvent.SetCameraAbleToZoom.Raise(able);
    }
}
