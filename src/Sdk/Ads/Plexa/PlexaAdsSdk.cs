using Engine;
using Pelko.Norvex.Platform.Native;

namespace Pelko.PlexaAds;

/// <summary>Where the program hands in the vendor's plugin, and the way to it.</summary>
public static class PlexaAdsSdk
{
    static readonly Static<INativePlugin> _plugin = new();
    static readonly Static<PlexaAdsAndroidApi> _api = new();

    /// <summary>
    /// To be handed in before the game starts; without one there are no advertisements. It answers these calls, Format being Banner,
    /// Interstitial or Rewarded:
    /// <list type="bullet">
    /// <item>initialize(int callId, string profile, <see cref="RequestHandler"/>, <see cref="RelayEventHandler"/>, <see cref="AnalyticsEventHandler"/>):
    /// nothing; later it replies to the first handler with true, and from then on tells the others what happens.</item>
    /// <item>createFormatAd(string config): a long id for the new engine, or -1. The text is a <see cref="PlexaAdsConfig"/>.</item>
    /// <item>initializeFormatAd(long id): nothing.</item>
    /// <item>loadFormatAd(long id), showFormatAd(long id, string scene), hideBannerAd(long id), destroyFormatAd(long id): whether it does so.</item>
    /// <item>getFormatAdState(long id): "idle", "loading", "loaded" or "showing".</item>
    /// <item>openDebugger(string network), afterAcceptPrivacy(), updateUid2Token(string token), updateOrientation(int code),
    /// clearEngineCaches(), axonTrackEvent(string name, string? parameters): nothing.</item>
    /// <item>isTablet(): a bool.</item>
    /// </list>
    /// While a page of its own covers the game, it must hold the game still with <see cref="Stage.Interrupt"/>, on the main thread. Otherwise
    /// the game plays on behind the page and gives it up after 10 s: a longer video brings no reward.
    /// </summary>
    public static INativePlugin? Plugin
    {
        get => _plugin.Value;
        set => _plugin.Value = value;
    }

    /// <summary>All that the plugin can be asked for. From its first use on, another <see cref="Plugin"/> comes too late.</summary>
    public static PlexaAdsAndroidApi Api => _api.GetOrMake(static () => new PlexaAdsAndroidApi(Plugin, new AndroidNativeGate()));
}
