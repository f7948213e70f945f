using System.Reactive.Disposables;
using System.Reactive.Linq;

namespace Pelko;

/// <summary>Lets observers hear of the advertisements that the game uses, as long as it lives. It loads and shows none itself.</summary>
public abstract class AdsController : LifecycleController
{
    readonly AdsLifecycleObserver? _interstitial, _rewarded;

    protected AdsController(AdsLifecycleObserver? banner = null, AdsLifecycleObserver? interstitial = null, AdsLifecycleObserver? rewarded = null)
    {
        (_interstitial, _rewarded) = (interstitial, rewarded);
        if (banner is not null)
            Attach(AdsManager.Instance.BannerObservers, banner);
    }

    /// <summary>Ends when advertising has started and the observer listens.</summary>
    protected Task BindInterstitialAd() => Bind(_interstitial, static source => source.GetInterstitialAds());

    /// <inheritdoc cref="BindInterstitialAd"/>
    protected Task BindRewardedAd() => Bind(_rewarded, static source => source.GetRewardsAds());

    async Task Bind(AdsLifecycleObserver? observer, Func<PelkoAdsSdk, Task<Ads>> find)
    {
        if (observer is null)
            return;
        await AdsManager.Instance.ObservableInitialized.FirstAsync(static started => started);
        Attach(await find(AdsManager.Instance.Source), observer);
    }

    void Attach(CompositeAdsLifecycleObserver observers, AdsLifecycleObserver observer)
    {
        observers.Add(observer);
        AddSubscription(Disposable.Create(() => observers.Remove(observer)));
    }
}
