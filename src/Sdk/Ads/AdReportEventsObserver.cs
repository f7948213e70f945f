namespace Pelko;

/// <summary>Reports what becomes of advertisements, such as "iads_loaded" when one for between two levels is there.</summary>
public sealed class AdReportEventsObserver : AdsLifecycleObserver
{
    public override void OnRequestLoad(AdsBundle bundle) => Report("load", bundle);

    public override void OnAdLoaded(AdsBundle bundle) => Report("loaded", bundle);

    public override void OnAdLoadFailed(AdsBundle bundle) => Report("failed", bundle);

    public override void OnAdDisplayFailed(AdsBundle bundle) => Report("failed", bundle);

    public override void OnAdDisplayed(AdsBundle bundle) => Report("imp", bundle);

    public override void OnAdClicked(AdsBundle bundle) => Report("clk", bundle);

    public override void OnAdHidden(AdsBundle bundle) => Report("close", bundle);

    public override void OnAdRewarded(AdsBundle bundle) => Report("rewarded", bundle);

    static void Report(string what, AdsBundle bundle)
    {
        var format = bundle.Ads.AdType switch
        {
            AdType.Banner => "bads",
            AdType.Interstitial => "iads",
            _ => "rads",
        };
        PelkoAnalytics.Instance.LogPelkoEvent($"{format}_{what}", bundle.Arguments);
    }
}

/// <summary>Reports what showings have earned.</summary>
sealed class ImpressionReports : IAdsImpressionListener
{
    public Task OnAdsImpression(ImpressionData impression)
    {
        PelkoAnalytics.Instance.TrackAdRevenue(impression);
        AdsManager.Instance.TellPaid(impression);
        return Task.CompletedTask;
    }
}
