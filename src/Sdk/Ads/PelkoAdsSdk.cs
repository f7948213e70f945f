using System.Collections.Immutable;

namespace Pelko;

/// <summary>Where advertisements come from. May be called from any thread; what can't be made is a <see cref="FakeAds"/>.</summary>
public abstract class PelkoAdsSdk
{
    public abstract AdPlatform AdPlatform { get; }

    /// <summary>Those made so far, as a copy.</summary>
    public virtual IReadOnlyDictionary<AdUnitId, Ads> InterstitialAds => ImmutableDictionary<AdUnitId, Ads>.Empty;

    /// <inheritdoc cref="InterstitialAds"/>
    public virtual IReadOnlyDictionary<AdUnitId, Ads> RewardedAds => ImmutableDictionary<AdUnitId, Ads>.Empty;

    public abstract void SetAdsImpressionListener(IAdsImpressionListener listener);

    /// <returns>False when it may be tried again.</returns>
    public abstract Task<bool> InitSdk(PelkoUser? user);

    /// <summary>One unit has one object, whoever asks.</summary>
    /// <param name="adId">The app's usual one when left out.</param>
    public abstract Task<Ads> GetInterstitialAds(AdId? adId = null);

    /// <summary>Always the same.</summary>
    public abstract Task<Ads> GetRewardsAds();

    /// <summary>Always the same; only the first observer counts.</summary>
    public abstract Task<Ads> CreateBannerAds(string scene, AdsLifecycleObserver? observer = null);

    /// <summary>For what only some of these can do; unknown methods do nothing.</summary>
    public abstract Task<object?> Invoke(string method, object? argument = null);

    /// <summary>Makes what tells the game's events to the networks.</summary>
    public virtual IReadOnlyList<AnalyticsTransmitter> BuildAdsEventTrackingTransmitters(AdsEventTrackingConfig config) => [];
}
