using System.Reactive.Disposables;

namespace Pelko.Debugger;

/// <summary>Tells what becomes of the game's advertisements.</summary>
public sealed class DebuggerAdsController : AdsController
{
    readonly Action<AdStatusInfo> _tell;

    /// <summary>Which advertisements are loaded now, and which are not.</summary>
    public static IEnumerable<AdStatusInfo> Present =>
        new[] { AdsManager.Instance.Banner.Ads, AdsManager.Instance.Interstitial.Ads, AdsManager.Instance.Rewarded.Ads }
            .OfType<Ads>().Select(static ads => Describe(ads, ads.IsLoaded ? AdStatusType.Loaded : AdStatusType.NotReady));

    /// <param name="tell">Called on the main thread.</param>
    public DebuggerAdsController(Action<AdStatusInfo> tell) : this(tell, Observe(tell))
    {
    }

    DebuggerAdsController(Action<AdStatusInfo> tell, AdsLifecycleObserver observer) : base(observer, observer, observer)
    {
        _tell = tell;
        AdsManager.Instance.ImpressionPaid += OnPaid;
        AddSubscription(Disposable.Create(() => AdsManager.Instance.ImpressionPaid -= OnPaid));
        BindInterstitialAd();
        BindRewardedAd();
    }

    void OnPaid(ImpressionData impression) =>
        MainThreadDispatcher.Run(() => _tell(new AdStatusInfo(impression.AdType, AdStatusType.Paid, impression.UnitId, Revenue: impression.PublisherRevenue)));

    static AdsLifecycleObserverDelegate Observe(Action<AdStatusInfo> tell)
    {
        return new(
            nameof(DebuggerAdsController),
            onRequestLoad: On(AdStatusType.Loading),
            onAdLoaded: On(AdStatusType.Loaded),
            onAdLoadFailed: On(AdStatusType.LoadFailed),
            onAdDisplayFailed: On(AdStatusType.DisplayFailed),
            onAdClicked: On(AdStatusType.Clicked),
            onAdHidden: On(AdStatusType.Closed));

        AdsCallback On(AdStatusType status) => bundle =>
        {
            _ = int.TryParse(bundle.Arguments.GetValueOrDefault("ad_error_code") as string, out int error);
            MainThreadDispatcher.Run(() => tell(Describe(bundle.Ads, status, error)));
        };
    }

    static AdStatusInfo Describe(AdsDelegate ads, AdStatusType status, int error = 0) =>
        new(ads.AdType, status, ads.AdUnitId is { Id.Length: > 0 } unit ? unit.Id : "unknown", error);
}
