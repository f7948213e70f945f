using Engine;
using Pelko;
using QXGame;

namespace Play.Tests;

/// <summary>Advertisements, and the testers' page that lets them go wrong.</summary>
static class AdPlay
{
    public const string Close = "SampleAd/content/safe_area/btn_close";

    /// <summary>Waits until one of each kind that fills the screen can be shown over a level.</summary>
    public static void WaitForAds(this Player player)
    {
        player.WaitForBoard();
        player.Until(static () => PelkoSDKService.Instance is { IsInterstitialReady: true, IsRewardedReady: true }, "advertisements are loaded");
    }

    /// <summary>Waits for the last page of a video, which says that the reward is ready.</summary>
    public static void SeeReward(this Player player) => player.See("SampleAd/content/safe_area/reward/star_ready", 15);

    /// <summary>Waits for the strip, which comes in real time.</summary>
    /// <param name="former">The one of the page before, which does not count.</param>
    public static Node SeeStrip(this Player player, Node? former = null)
    {
        player.Until(() => Player.Find("SampleStrip") is { } strip && strip != former, "the strip is there");
        return Player.Find("SampleStrip")!;
    }

    /// <param name="mishaps">Each happens once, to the next advertisement that it can happen to.</param>
    public static void LetAdsGoWrong(this Player player, params IEnumerable<string> mishaps)
    {
        player.Until(static () => AdsManager.Instance.IsInitialized, "advertising has begun");
        PelkoSDKService.Instance.ShowMaxDebugger();
        foreach (var mishap in mishaps)
            player.Tap($"SampleAdsPanel/safe_area/{mishap}/switch");
        player.Tap("SampleAdsPanel/safe_area/btn_close");
    }
}
