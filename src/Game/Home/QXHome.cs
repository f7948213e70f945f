using TQ;

namespace QXGame;

/// <summary>The player is at the home page. Entered with true, the page comes in with its animation.</summary>
public sealed class QXHome : FsmState<App>
{
    protected override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        App.UI.OpenSync<MainPageView>(args is [true, ..]);
        LaunchView.Remove();
    }

    protected override void OnLeave()
    {
        App.UI.Close<MainPageView>();
        base.OnLeave();
    }
}
