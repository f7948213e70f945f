/*
 * Plays up to the page about connected tools, once as it opens and once after a tap on its server
 * button; the debug panel is shown before the page is opened.
 */
using Pelko.Remote;
using QXGame;

namespace Play.Tests;

/// <summary>The testers' page about the tools that are connected to the game.</summary>
static partial class Pictures
{
    static void RemoteTools(Player player) => OpenRemoteTools(player, Theme.Dark);

    static void RemoteToolsLight(Player player)
    {
        OpenRemoteTools(player, Theme.Light);
        player.Tap("btn_server");
        player.Wait(0.3);
    }

    static void OpenRemoteTools(Player player, Theme theme)
    {
        player.WaitForBoard();
        ThemeManager.Instance.CurrentTheme = theme;
        QxDebug.ShowPanel();
        WebSocketConfigView.Open();
        player.Wait(0.3);
    }
}
