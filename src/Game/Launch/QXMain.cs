using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Last step of the launch. Whoever has never won a level plays at once, everybody else comes home first.</summary>
public sealed class QXMain : FsmState<App>
{
    protected override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Log.I("[Qx-Game] Qx Main Start");
        GameEvent.Launched.Raise();
        Log.I("[Qx-Game] Qx Main Success");
        if (GameProfile.Instance.MainLineProfile.BestLevel > 0 && RemoteConfigsManager.Instance.GetConfig<HomeConfig>().enable)
            App.ChangeProcedure<QXHome>(false);
        else
            GameplayLauncher.Instance.Launch(PlayContext.MainResume());
        SettingsManager.Instance.PlayBgm();
        StorageNotices.Begin();
    }
}
