using TQ;

namespace QXGame;

/// <summary>Brings the camera back when the player has lost sight of all arrows for a while.</summary>
public sealed class LevelCameraAutoTracker
{
    /// <summary>Seconds from a change of the view to the look at what it shows.</summary>
    const float PrepareTimerThreshold = 0.2f;

    float _durationWithNonSegmentOnSight, _delayCheckTimer;
    bool _timerTicking, _prepareToDelayCheck;
    bool _inGameUiVisible;

    public void Init()
    {
        GameEvent.LevelStarted.Add(_ => StartCheck(), this);
        GameEvent.LevelFinished.Add(_ => StopCheck(), this);
        GameEvent.LevelFailed.Add(StopCheck, this);
        GameEvent.InGameUiVisible.Add(visible => _inGameUiVisible = visible, this);
        GameEvent.LevelSegmentRemove.Add(_ => StartCheck(), this);
        GameEvent.AfterChangeCameraViewInLevel.Add(DelayCheck, this);
    }

    public void CleanUp() => App.Event.RemoveEventTarget(this);

    public void Tick(float deltaTime)
    {
        if (_prepareToDelayCheck)
        {
            _delayCheckTimer += deltaTime;
            if (_delayCheckTimer >= PrepareTimerThreshold)
                StartCheck();
        }
        if (!_timerTicking || !_inGameUiVisible)
            return;
        _durationWithNonSegmentOnSight += deltaTime;
        if (_durationWithNonSegmentOnSight < GlobalSettings.Instance.OperationSetting.timerDurationOfAutoFocus || LevelWorld.Instance.LevelCamera.HasAnimation)
            return;
        // A hint may have brought the camera to an arrow meanwhile.
        StartCheck();
        if (!_timerTicking)
            return;
        StopCheck();
        AutoTrack();
    }

    /// <summary>Lets the time run while no arrow is in sight; it goes on from where it stood.</summary>
    void StartCheck()
    {
        var remaining = LevelContext.Instance?.RemainingSegments;
        if (remaining is not { Count: > 0 } || remaining.Any(LevelWorld.Instance.IsSegmentOnSight))
        {
            StopCheck();
            return;
        }
        _prepareToDelayCheck = false;
        _timerTicking = true;
    }

    void StopCheck()
    {
        _durationWithNonSegmentOnSight = 0;
        _timerTicking = _prepareToDelayCheck = false;
    }

    /// <summary>Further changes of the view don't put the look off.</summary>
    void DelayCheck()
    {
        if (_prepareToDelayCheck)
            return;
        _delayCheckTimer = 0;
        _prepareToDelayCheck = true;
    }

    static void AutoTrack()
    {
        var (world, context) = (LevelWorld.Instance, LevelContext.Instance!);
        if (context.RemainingSegments.Count == 1 && world.TryGetSegmentWorldPos(context.RemainingSegments.First(), out var last))
            world.LevelCamera.PointAt(last, context.Framing.MaxGridScaler);
        else
            world.LevelCamera.PointAt(context.Framing.BoardCentre, context.Framing.MinGridScaler);
        GameEvent.CameraAutoTrack.Raise();
    }
}
