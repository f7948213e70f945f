using Pelko.Debugger;
using Pelko.Remote;
using TQ;

namespace QXGame;

/// <summary>The workbench itself, and a few switches that belong nowhere else.</summary>
public sealed class MiscDebug : QxDebugItemBase
{
    const string Workbench = "1.Workbench";
    const string Help = "1.辅助操作";

    public override QxDebugTab Tab => QxDebugTab.Misc;

    public override string PageDescription => "本页用于调整控制台本身、显示游戏内时间，并切换几个测试开关。";

    [QxDebugOption(Workbench, 1, "底部偏移")]
    public float ConsoleBottomOffset { get => DebugContentSizer.BottomOffset; set => DebugContentSizer.BottomOffset = value; }

    [QxDebugOption(Workbench, 2, "关闭界面来应用底部偏移")]
    public void ApplyConsoleBottomOffset() => QxDebug.HidePanel();

    [QxDebugOption(Workbench, 3, "开关浮动入口")]
    public void SwitchTrigger() => QxDebug.ShowsEntry = !QxDebug.ShowsEntry;

    [QxDebugOption(Help, 1, "游戏内时间")]
    public bool ShowTime { get => TimeGUIView.Visible; set => TimeGUIView.Visible = value; }

    [QxDebugOption(Help, 3, "假设激励广告成功")]
    public ref bool FakeRewardAdsSuccess => ref QxDebugVars.FakeRewardedAdsSuccess;

    [QxDebugOption(Help, 4, "简洁界面")]
    public ref bool SimpleUI => ref QxDebugVars.SimpleUI;

    public override void OnWritten(string name) => App.UI.GetUI<InGameView>()?.RefreshHelpers();

    [QxDebugOption(Help, 5, "远程调试")]
    public void OpenRemoteTools() => WebSocketConfigView.Open();

    [QxDebugOption(Help, 6, "SDK调试器")]
    public void OpenSdkDebugger()
    {
        QxDebug.HidePanel();
        DebuggerProxy.Instance.View.Show();
    }
}
