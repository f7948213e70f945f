using Levels;
using TQ;

namespace QXGame;

/// <summary>Keeps the advertisement strip on while a level is played, and tells the rest of the game whether the player sees the board.</summary>
public sealed class InGameViewLogic : BaseLogic
{
    protected override void Initialize()
    {
        App.Event.AddEvent<QxEventLevelStartedParam>(GameEvent.LevelStarted, static _ => ShowBanner(), this);
        App.Event.AddEvent<int>(GameEvent.LevelFinished, static _ => QxAdsManager.Instance.HideBanner(), this);
    }

    protected override void OnBeforeStart() { }

    protected override void OnEnter() => Appear();

    protected override void OnRefresh() { }

    protected override void OnEnable() => Appear();

    protected override void OnDisable()
    {
        QxAdsManager.Instance.HideBanner();
        App.Event.DispatchEvent(GameEvent.InGameUiVisible, false);
    }

    protected override void OnExit() { }

    static void Appear()
    {
        ShowBanner();
        App.Event.DispatchEvent(GameEvent.InGameUiVisible, true);
    }

    static void ShowBanner() => QxAdsManager.Instance.ShowBanner(QxAdsManager.MainScene);
}
