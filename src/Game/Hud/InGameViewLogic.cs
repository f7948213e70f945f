using TQ;

namespace QXGame;

/// <summary>Keeps the advertisement strip on while a level is played, and tells the rest of the game whether the player sees the board.</summary>
public sealed class InGameViewLogic : BaseLogic
{
    /// <summary>The strip may be the next page's already when this one is taken away.</summary>
    bool _hasLeft;

    protected override void Initialize()
    {
        GameEvent.LevelStarted.Add(static _ => ShowBanner(), this);
        GameEvent.LevelFinished.Add(static _ => QxAdsManager.Instance.HideBanner(), this);
    }

    protected override void OnBeforeStart() { }

    protected override void OnEnter() => Appear();

    protected override void OnRefresh() { }

    protected override void OnEnable() => Appear();

    protected override void OnDisable()
    {
        if (!_hasLeft)
            QxAdsManager.Instance.HideBanner();
        GameEvent.InGameUiVisible.Raise(false);
    }

    protected override void OnExit()
    {
        _hasLeft = true;
        QxAdsManager.Instance.HideBanner();
    }

    static void Appear()
    {
        ShowBanner();
        GameEvent.InGameUiVisible.Raise(true);
    }

    static void ShowBanner() => QxAdsManager.Instance.ShowBanner(QxAdsManager.MainScene);
}
