using System.Diagnostics;
using Engine;

namespace TQ;

/// <summary>Makes the default package ready, then goes on to <see cref="ProcedureGame"/>.</summary>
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
        if (element.playMode is not (PlayMode.EditorSimulate or PlayMode.Offline))
        {
            LogKit.E("暂不支持...");
            MessagePage.Show();
            return;
        }
        long start = Stopwatch.GetTimestamp();
        var opening = element.playMode == PlayMode.Offline ? App.Res.InitOfflinePackage(name) : App.Res.InitSimulatePackage(name);
        if (opening is not null)
            await opening;
        LogKit.I($"初始化完成，耗时：{(long)Stopwatch.GetElapsedTime(start).TotalMilliseconds}ms");
        App.Res.SetDefaultPackage(App.Res.TryGetPackage(name));
        App.Event.DispatchEvent(Define.Event.ExitLauncherProcedure);
        App.ChangeProcedure<ProcedureGame>();
    }
}
