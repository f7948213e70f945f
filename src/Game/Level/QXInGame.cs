using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>The player plays. Entered with what the run is about; without that, the main line goes on.</summary>
public sealed class QXInGame : FsmState<App>
{
    /// <summary>Tells an entry that still waits for the level world whether it is meant any more.</summary>
    int _visit;

    protected override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        LaunchView.Remove();
        EnterAsync(args is [PlayContext context, ..] ? context : PlayContext.MainResume()).Forget();
        GameEvent.BackToHome.Add(OnBackToHome, this);
    }

    protected override void OnLeave()
    {
        _visit++;
        App.Event.RemoveEventTarget(this);
        GameEvent.LeaveGameplay.Raise();
        if (LevelWorld.HasInstance)
            LevelWorld.Instance.DestroyWorld();
        App.UI.CloseAll<PlayView>();
        base.OnLeave();
    }

    async Task EnterAsync(PlayContext context)
    {
        int visit = _visit;
        await Clock.Until(static () => !LevelWorld.Instance.IsLevelSwitching);
        if (visit != _visit)
            return;
        LevelWorld.Instance.Initialize();
        GameEvent.EnterGameplay.Raise(context);
    }

    static void OnBackToHome() => App.ChangeProcedure<QXHome>(true);
}
