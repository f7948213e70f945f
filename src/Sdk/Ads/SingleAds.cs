using Engine;

namespace Pelko;

/// <summary>An advertisement of one unit. Turns the events of its network into the hooks of its observers.</summary>
/// <typeparam name="T">How the network names its events.</typeparam>
public abstract class SingleAds<T> : Ads where T : notnull
{
    /// <summary>Events that it leaves out reach nobody.</summary>
    protected abstract IReadOnlyDictionary<T, AdEvent> EventsMapping { get; }

    /// <summary>Called once what shows the advertisement is there.</summary>
    public virtual void Init() { }

    /// <summary>Tells the observers on the calling thread.</summary>
    public void DispatchEvent(T eventName, IReadOnlyDictionary<string, object?>? payload = null)
    {
        if (!EventsMapping.TryGetValue(eventName, out var happened))
            return;
        Log.D($"dispatchEvent:{eventName} {(payload is null ? "" : Json.Write(payload))}", "Ads");
        SetLoaded(happened == AdEvent.AdLoaded || IsLoaded && happened is AdEvent.AdClick or AdEvent.AdAmazonRequestCompleted);
        Hook(happened)(new AdsBundle(this, payload));
    }

    AdsCallback Hook(AdEvent happened) => happened switch
    {
        AdEvent.AdLoaded => OnAdLoaded,
        AdEvent.AdLoadFailed => OnAdLoadFailed,
        AdEvent.AdDisplayed => OnAdDisplayed,
        AdEvent.AdDisplayFailed => OnAdDisplayFailed,
        AdEvent.AdClick => OnAdClicked,
        AdEvent.AdHidden => OnAdHidden,
        AdEvent.AdRewarded => OnAdRewarded,
        AdEvent.AdAmazonRequestCompleted => OnAmazonRequestCompleted,
        _ => throw new ArgumentOutOfRangeException(nameof(happened), happened, "No hook hears this"),
    };
}

/// <summary>A strip at the edge of the screen.</summary>
public abstract class BannerAd<T> : SingleAds<T> where T : notnull
{
    protected BannerAd() => AddObserver(new AdReportEventsObserver("bads"));

    public override AdType AdType => AdType.Banner;
}

/// <summary>A page between two levels.</summary>
public abstract class InterstitialAd<T> : SingleAds<T> where T : notnull
{
    protected InterstitialAd() => AddObserver(new AdReportEventsObserver("iads"));

    public override AdType AdType => AdType.Interstitial;
}

/// <summary>A page that the player asks for, since it brings a reward.</summary>
public abstract class RewardedAd<T> : SingleAds<T> where T : notnull
{
    protected RewardedAd() => AddObserver(new AdReportEventsObserver("rads"));

    public override AdType AdType => AdType.Rewarded;
}
