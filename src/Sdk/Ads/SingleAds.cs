using Engine;

namespace Pelko;

/// <summary>An advertisement of one unit. Turns the events of its network into the hooks of its observers.</summary>
/// <typeparam name="T">How the network names its events.</typeparam>
public abstract class SingleAds<T> : Ads where T : notnull
{
    protected SingleAds() => AddObserver(new AdReportEventsObserver());

    /// <summary>Events that it leaves out reach nobody.</summary>
    protected abstract IReadOnlyDictionary<T, AdEvent> EventsMapping { get; }

    /// <summary>Tells the observers on the calling thread.</summary>
    public void DispatchEvent(T eventName, IReadOnlyDictionary<string, object?>? payload = null)
    {
        if (!EventsMapping.TryGetValue(eventName, out var happened))
            return;
        Log.D($"dispatchEvent:{eventName} {(payload is null ? "" : Json.Write(payload))}", "Ads");
        if (happened == AdEvent.AdLoaded)
            SetLoaded(true);
        Hook(happened)(payload is null ? new AdsBundle(this) : new AdsBundle(this, payload));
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
