namespace Pelko;

/// <summary>Tells the game what becomes of its advertisements, through both groups of callbacks.</summary>
sealed class LegacyAdsController : AdsController
{
    public LegacyAdsController(AdsCallbacks ads, AdsExtCallbacks ext) : base(
        banner: new AdsLifecycleObserverDelegate(
            nameof(LegacyAdsController),
            onRequestLoad: Tell(bundle => ads.OnBannerADStartLoad?.Invoke(IdOf(bundle)), () => ext.OnBannerStartLoad),
            onAdLoaded: Tell(_ => ads.OnBannerADLoaded?.Invoke(), () => ext.OnBannerLoaded)),
        interstitial: new AdsLifecycleObserverDelegate(
            nameof(LegacyAdsController),
            onRequestLoad: Tell(bundle => ads.OnInterstitialADStartLoad?.Invoke(IdOf(bundle)), () => ext.OnInterstitialStartLoad),
            onAdLoaded: Tell(_ => ads.OnInterstitialADLoaded?.Invoke(), () => ext.OnInterstitialLoaded),
            onAdLoadFailed: Tell(bundle => ads.OnInterstitialAdsLoadFailed?.Invoke(bundle), () => ext.OnInterstitialLoadFailed),
            onAdDisplayFailed: Tell(bundle => ads.OnInterstitialAdsDisplayFailed?.Invoke(bundle), () => ext.OnInterstitialDisplayFailed),
            onAdDisplayed: Tell(_ => ads.OnInterstitialADDisplayed?.Invoke(), () => ext.OnInterstitialDisplayed),
            onAdClicked: Tell(_ => ads.OnInterstitialADClicked?.Invoke(), () => ext.OnInterstitialClicked),
            onAdHidden: Tell(_ => ads.OnInterstitialADClosed?.Invoke(), () => ext.OnInterstitialClosed)),
        rewarded: new AdsLifecycleObserverDelegate(
            nameof(LegacyAdsController),
            onRequestLoad: Tell(bundle => ads.OnRewardedADStartLoad?.Invoke(IdOf(bundle)), () => ext.OnRewardedStartLoad),
            onAdLoaded: Tell(_ => ads.OnRewardedADLoaded?.Invoke(), () => ext.OnRewardedLoaded),
            onAdLoadFailed: Tell(_ => ads.OnRewardADFailed?.Invoke(), () => ext.OnRewardFailed),
            onAdDisplayFailed: Tell(_ => ads.OnRewardADFailed?.Invoke(), () => ext.OnRewardFailed),
            onAdDisplayed: Tell(_ => ads.OnRewardedADDisplayed?.Invoke(), () => ext.OnRewardedDisplayed),
            onAdClicked: Tell(_ => ads.OnRewardedADClicked?.Invoke(), () => ext.OnRewardedClicked),
            onAdHidden: Tell(bundle => ads.OnRewardedADClosed?.Invoke(bundle), () => ext.OnRewardedClosed)))
    {
        BindInterstitialAd();
        BindRewardedAd();
    }

    static string IdOf(AdsBundle bundle) => bundle.Ads.AdUnitId?.Id ?? "";

    static AdsCallback Tell(Action<AdsBundle> plain, Func<Action<AdsBundle>?> ext) => bundle => MainThreadDispatcher.Run(() =>
    {
        plain(bundle);
        ext()?.Invoke(bundle);
    });
}
