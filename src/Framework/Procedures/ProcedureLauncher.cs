/*
 * Entering the state only starts Launch; OnEnter returns at its first real wait, and failures end
 * up in the task given to MessagePage.Guard. Missing settings or a play mode above Host end the
 * launch before a package is opened, so no next state is entered.
 */
using System.Diagnostics;
using Engine;

namespace TQ;

/// <summary>
/// Opens the default package, then goes on to <see cref="ProcedureGame"/>, or to <see cref="ProcedureHotUpdate"/> when the content network keeps
/// the package up to date.
/// </summary>
public sealed class ProcedureLauncher : FsmState<App>
{
    protected internal override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        App.Event.DispatchEvent(Define.Event.EnterLauncherProcedure);
        MessagePage.Guard(Launch()).Forget();
    }

    static async Task Launch()
    {
        LogKit.I("=========== PELKO UTILS INIT ============");
        var setting = GameSettingData.Setting ?? throw new AssetException("The built-in settings can't be read");
        string name = setting.defaultPackageName;
        var element = setting.GetDefaultPackageElement(name) ?? throw new AssetException($"The settings say nothing of the package '{name}'");
        if (element.playMode > PlayMode.Host)
        {
            LogKit.E("暂不支持...");
            MessagePage.Show();
            return;
        }
        long start = Stopwatch.GetTimestamp();
        var opening = element.playMode switch
        {
            PlayMode.Host => App.Res.InitHostPackage(name, element.generation),
            PlayMode.Offline => App.Res.InitOfflinePackage(name),
            _ => App.Res.InitSimulatePackage(name),
        };
        // Null means the package is open already, so there is nothing to wait for.
        if (opening is not null)
            await opening;
        LogKit.I($"初始化完成，耗时：{(long)Stopwatch.GetElapsedTime(start).TotalMilliseconds}ms");
        // Must come before the change of state: ProcedureGame loads its root without naming a
        // package, which falls back to this default.
        App.Res.SetDefaultPackage(App.Res.TryGetPackage(name));
        App.Event.DispatchEvent(Define.Event.ExitLauncherProcedure);
        // The name arrives as args[0], which ProcedureHotUpdate reads unchecked.
        if (element.playMode == PlayMode.Host)
            App.ChangeProcedure<ProcedureHotUpdate>(name);
        else
            App.ChangeProcedure<ProcedureGame>();
    }
}
