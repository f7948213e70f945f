using System.Reactive.Disposables;

namespace Pelko;

/// <summary>Lets observers hear of the advertisements that the game uses, as long as it lives. It loads and shows none itself.</summary>
public abstract class AdsController : LifecycleController
{
    readonly AdsLifecycleObserver? _interstitial, _rewarded;

    protected AdsController(AdsLifecycleObserver? banner = null, AdsLifecycleObserver? interstitial = null, AdsLifecycleObserver? rewarded = null)
    {
        (_interstitial, _rewarded) = (interstitial, rewarded);
        Attach(AdsManager.Instance.Banner, banner);
    }

    protected void BindInterstitialAd() => Attach(AdsManager.Instance.Interstitial, _interstitial);

    protected void BindRewardedAd() => Attach(AdsManager.Instance.Rewarded, _rewarded);

    void Attach(AdLoader loader, AdsLifecycleObserver? observer)
    {
        if (observer is null)
            return;
        loader.Observers.Add(observer);
        AddSubscription(Disposable.Create(() => loader.Observers.Remove(observer)));
    }
}
