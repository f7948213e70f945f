/*
 * Plays up to the sample ads: rewarded videos, the ad between levels, the strip and the ads panel.
 * The full-screen ads and the panel wait for the ads to be ready first, and count their seconds
 * from when the ad or panel is seen.
 */
using QXGame;

namespace Play.Tests;

static partial class Pictures
{
    static void AdForReward(Player player) => WatchVideo(player, 2.5);

    static void AdForRewardEarned(Player player) => WatchVideo(player, 11);

    static void AdBetweenLevels(Player player)
    {
        player.WaitForAds();
        var rules = RemoteConfigsManager.Instance.GetConfig<AdsConfig>();
        (rules.iads_lv, rules.iads_first_time) = (1, 0);
        ThemeManager.Instance.CurrentTheme = Theme.Light;
        QxAdsManager.Instance.ShowInterstitial(QxAdsManager.MainScene);
        player.See("SampleAd");
        player.Wait(2);
    }

    static void AdStrip(Player player)
    {
        player.GoToLevel(13);
        player.SeeStrip();
        player.Wait(1);
    }

    static void AdStripAtHome(Player player)
    {
        AdStrip(player);
        // Looked up before the tap, while the level's strip is still the one found by this name;
        // SeeStrip gets it once the game is at home.
        var former = Player.Find("SampleStrip");
        player.Tap("btn_home");
        player.Wait(1);
        player.SeeStrip(former);
    }

    static void AdPanel(Player player)
    {
        player.WaitForAds();
        PelkoSDKService.Instance.ShowMaxDebugger();
        player.See("SampleAdsPanel");
        player.Wait(0.5);
    }

    static void WatchVideo(Player player, double seconds)
    {
        player.WaitForAds();
        QxAdsManager.Instance.ShowRewarded(QxAdsManager.HintScene);
        player.See("SampleAd");
        player.Wait(seconds);
    }
}
