/*
 * Plays up to the SDK's pages for testers: its tabs, rows added by the game, and the ad monitor.
 * OpenSdkPage opens a tab, and OpenMonitor shows the monitor over a level once ads are ready.
 * CloseVideo goes on from the monitor by watching and leaving a video, after which the moments
 * differ only in how long they wait and whether the next load fails.
 */
using Pelko.Debugger;
using QXGame;

namespace Play.Tests;

/// <summary>What the SDK shows of itself to testers.</summary>
static partial class Pictures
{
    static void SdkInfo(Player player) => OpenSdkPage(player, "Info");

    static void SdkAccount(Player player) => OpenSdkPage(player, "Account");

    static void SdkAds(Player player) => OpenSdkPage(player, "Ads", Theme.Light);

    static void SdkRemote(Player player) => OpenSdkPage(player, "Remote");

    static void SdkRemoteLight(Player player) => OpenSdkPage(player, "Remote", Theme.Light);

    static void SdkDetails(Player player)
    {
        OpenSdkPage(player, "Remote");
        // The path names the row as well as the button, because a btn_details can stand in more
        // than one row.
        player.Tap("iads_config [Default]/items/btn_details");
        player.Wait(0.3);
    }

    /// <summary>What others can add.</summary>
    static void SdkOwnRows(Player player)
    {
        // The rows are added before ShowOptions opens the tab "Own", which is made of them. They
        // show one kind of option each: texts, details, label, input, toggles and icon.
        player.WaitForBoard();
        Options("Texts", "Beside").AddCopyButton();
        Options("Long text", "There is more to say than would fit beside the title").AddCopyButton();
        Options("Details", "Content").SetDetails(static () => "Below it, and leaning", static () => { }).DetailsStyle = new VLabelStyle(IsItalic: true);
        Options("Label").Items.Add(new OptionLabelData("label", static () => "42 of 50"));
        Options("Input").Items.Add(new OptionInputData("input", "Text", static _ => { }));
        Options("Toggles").Items.AddRange([new OptionToggleData("on", static () => true, static _ => { }), new OptionToggleData("off", null, static _ => { })]);
        Options("Icon").Items.Add(new OptionIconData("icon", static () => { }));
        DebuggerViewRoot.Instance.ShowOptions("Own");
        player.Wait(0.3);

        // Puts the row under "Own/", the tab that is opened above. The content is passed as a
        // function, which returns the same text whenever it is asked.
        static OptionModel Options(string name, string content = "") => DebuggerViewRoot.Instance.Options.AddOption($"Own/{name}", () => content);
    }

    static void AdMonitor(Player player) => OpenMonitor(player);

    static void AdMonitorLoading(Player player)
    {
        CloseVideo(player);
        // A fifth of a second after the video is gone, the next ad is still being loaded.
        // AdMonitorFailed waits a full second, so that its failure has arrived.
        player.Wait(0.2);
    }

    static void AdMonitorFailed(Player player)
    {
        CloseVideo(player, "LoadFails");
        player.Wait(1);
    }

    static void AdMonitorShowing(Player player)
    {
        OpenMonitor(player);
        QxAdsManager.Instance.ShowRewarded(QxAdsManager.HintScene);
        player.See("SampleAd");
        player.Wait(2.5);
    }

    /// <summary>Another one is loaded then.</summary>
    static void CloseVideo(Player player, params string[] mishaps)
    {
        OpenMonitor(player, Theme.Light);
        // Must come before the video is shown. "CanLeave" is added in any case, because the tap on
        // the close button depends on it: no mishaps give just "CanLeave", and "LoadFails" gives
        // both. The first video has been loaded by then, since OpenMonitor waited for ads, so the
        // failure meets the one after it.
        player.LetAdsGoWrong(mishaps.Append("CanLeave"));
        QxAdsManager.Instance.ShowRewarded(QxAdsManager.HintScene);
        player.Tap(AdPlay.Close);
        // Waits for the ad's node to go, so that the callers' waits count from the return to the
        // game.
        player.Until(static () => Player.Find("SampleAd") is null, "the game goes on");
    }

    static void OpenMonitor(Player player, Theme theme = Theme.Dark)
    {
        player.GoToLevel(13);
        player.WaitForAds();
        ThemeManager.Instance.CurrentTheme = theme;
        DebuggerViewRoot.Instance.ShowMonitor();
        player.Wait(0.5);
    }

    static void OpenSdkPage(Player player, string tab, Theme theme = Theme.Dark)
    {
        player.WaitForAds();
        ThemeManager.Instance.CurrentTheme = theme;
        DebuggerViewRoot.Instance.ShowOptions(tab);
        player.Wait(0.3);
    }
}
