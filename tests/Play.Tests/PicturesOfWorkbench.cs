using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The testers' workbench. "--screen 1080x4200" shows the longest tabs whole.</summary>
static partial class Pictures
{
    static void WorkbenchLight(Player player) => OpenTab(player, QxDebugTab.Camera, Theme.Light);

    /// <summary>What can't be done says why.</summary>
    static void WorkbenchFault(Player player)
    {
        player.Expect("[Workbench]");
        OpenTab(player, QxDebugTab.Vibration, Theme.Light);
        player.Wheel(-5);
        player.Tap("VibratePattern/field");
        player.Type("25,25,x");
        player.Tap("CustomVibration");
        player.Tap("VibrateIntensities/field");
        player.Wait(0.1);
    }

    /// <summary>All that can stay over the game.</summary>
    static void WorkbenchPins(Player player)
    {
        OpenTab(player, QxDebugTab.Camera);
        player.Hold("CameraMoveDamp");
        player.Hold("CameraMoveInertia");
        TimeGUIView.Visible = FPSGUIView.Visible = true;
        App.UI.OpenSync<DebugView>()!.UseLevelRestartButton(true);
        player.Tap("btn_close");
        player.Wait(1.5);
    }

    static void TabLevel(Player player) => OpenTab(player, QxDebugTab.Level);

    static void TabCamera(Player player) => OpenTab(player, QxDebugTab.Camera);

    static void TabSystem(Player player) => OpenTab(player, QxDebugTab.System);

    static void TabUI(Player player) => OpenTab(player, QxDebugTab.UI);

    static void TabRemoteCfg(Player player) => OpenTab(player, QxDebugTab.RemoteCfg);

    static void TabOperation(Player player) => OpenTab(player, QxDebugTab.Operation);

    static void TabAudio(Player player) => OpenTab(player, QxDebugTab.Audio);

    static void TabHot(Player player) => OpenTab(player, QxDebugTab.Hot);

    static void TabMisc(Player player) => OpenTab(player, QxDebugTab.Misc);

    static void TabCatLevel(Player player) => OpenTab(player, QxDebugTab.CatLevel);

    static void TabExperience(Player player) => OpenTab(player, QxDebugTab.Experience);

    static void TabVibration(Player player) => OpenTab(player, QxDebugTab.Vibration);

    static void TabReinforcement(Player player) => OpenTab(player, QxDebugTab.Reinforcement);

    static void TabUA(Player player) => OpenTab(player, QxDebugTab.UA);

    static void TabDebugDoc(Player player) => OpenTab(player, QxDebugTab.DebugDoc);

    static void TabDailyChallenge(Player player) => OpenTab(player, QxDebugTab.DailyChallenge);

    static void OpenTab(Player player, QxDebugTab tab, Theme theme = Theme.Dark)
    {
        player.GoToLevel(3);
        ThemeManager.Instance.CurrentTheme = theme;
        QxDebug.ShowPanel();
        player.Tap($"tabs/{tab}");
        player.Wait(0.3);
    }
}
