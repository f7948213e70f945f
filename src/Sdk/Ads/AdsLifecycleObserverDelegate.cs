namespace Pelko;

public delegate void AdsCallback(AdsBundle bundle);

/// <summary>Calls what it was given for each hook.</summary>
/// <param name="runOnMainThread">Whether the callbacks come in a later frame on the main thread.</param>
public sealed class AdsLifecycleObserverDelegate(
    string name,
    AdsCallback? onRequestShow = null,
    AdsCallback? onRequestHide = null,
    AdsCallback? onRequestLoad = null,
    AdsCallback? onRequestDispose = null,
    AdsCallback? onAdLoaded = null,
    AdsCallback? onAdLoadFailed = null,
    AdsCallback? onAdDisplayFailed = null,
    AdsCallback? onAdDisplayed = null,
    AdsCallback? onAdClicked = null,
    AdsCallback? onAdHidden = null,
    AdsCallback? onAdRewarded = null,
    AdsCallback? onAmazonRequestCompleted = null,
    bool runOnMainThread = false) : AdsLifecycleObserver
{
    public override string Name => name;

    public override void OnRequestShow(AdsBundle bundle) => Call(onRequestShow, bundle);

    public override void OnRequestHide(AdsBundle bundle) => Call(onRequestHide, bundle);

    public override void OnRequestLoad(AdsBundle bundle) => Call(onRequestLoad, bundle);

    public override void OnRequestDispose(AdsBundle bundle) => Call(onRequestDispose, bundle);

    public override void OnAdLoaded(AdsBundle bundle) => Call(onAdLoaded, bundle);

    public override void OnAdLoadFailed(AdsBundle bundle) => Call(onAdLoadFailed, bundle);

    public override void OnAdDisplayFailed(AdsBundle bundle) => Call(onAdDisplayFailed, bundle);

    public override void OnAdDisplayed(AdsBundle bundle) => Call(onAdDisplayed, bundle);

    public override void OnAdClicked(AdsBundle bundle) => Call(onAdClicked, bundle);

    public override void OnAdHidden(AdsBundle bundle) => Call(onAdHidden, bundle);

    public override void OnAdRewarded(AdsBundle bundle) => Call(onAdRewarded, bundle);

    public override void OnAmazonRequestCompleted(AdsBundle bundle) => Call(onAmazonRequestCompleted, bundle);

    void Call(AdsCallback? callback, AdsBundle bundle)
    {
        if (callback is null)
            return;
        if (runOnMainThread)
            MainThreadDispatcher.Post(() => callback(bundle));
        else
            callback(bundle);
    }
}
