using System.Collections.Immutable;

namespace Pelko;

/// <summary>Passes on all it hears, in the order in which its observers came. One that throws ends itself alone. May be used from any thread.</summary>
public class CompositeAdsLifecycleObserver : AdsLifecycleObserver
{
    ImmutableArray<AdsLifecycleObserver> _observers = [];

    public void Add(AdsLifecycleObserver observer) => ImmutableInterlocked.Update(ref _observers, static (all, one) => all.Add(one), observer);

    public void Remove(AdsLifecycleObserver observer) => ImmutableInterlocked.Update(ref _observers, static (all, one) => all.Remove(one), observer);

    public void Clear() => ImmutableInterlocked.InterlockedExchange(ref _observers, []);

    public override void OnRequestShow(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRequestShow(bundle));

    public override void OnRequestHide(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRequestHide(bundle));

    public override void OnRequestLoad(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRequestLoad(bundle));

    public override void OnRefreshState(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRefreshState(bundle));

    public override void OnRequestDispose(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRequestDispose(bundle));

    public override void OnRequestReset(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnRequestReset(bundle));

    public override void OnAdLoaded(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdLoaded(bundle));

    public override void OnAdLoadFailed(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdLoadFailed(bundle));

    public override void OnAdDisplayFailed(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdDisplayFailed(bundle));

    public override void OnAdDisplayed(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdDisplayed(bundle));

    public override void OnAdClicked(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdClicked(bundle));

    public override void OnAdHidden(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdHidden(bundle));

    public override void OnAmazonRequestCompleted(AdsBundle bundle) =>
        Tell(bundle, static (observer, bundle) => observer.OnAmazonRequestCompleted(bundle));

    public override void OnAdRewarded(AdsBundle bundle) => Tell(bundle, static (observer, bundle) => observer.OnAdRewarded(bundle));

    void Tell(AdsBundle bundle, Action<AdsLifecycleObserver, AdsBundle> hook)
    {
        foreach (var observer in _observers)
        {
            try
            {
                hook(observer, bundle);
            }
            catch (Exception failure)
            {
                Log.E($"{observer.Name} failed", "Ads", failure);
            }
        }
    }
}
