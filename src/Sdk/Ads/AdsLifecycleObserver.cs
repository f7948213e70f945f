namespace Pelko;

/// <summary>What an observer hears.</summary>
/// <param name="Ads">The advertisement that it is about.</param>
/// <param name="Arguments">What the network tells of it, by the names that reports use.</param>
public sealed record AdsBundle(AdsDelegate Ads, IReadOnlyDictionary<string, object?> Arguments)
{
    static readonly Dictionary<string, object?> _nothing = [];

    public AdsBundle(AdsDelegate ads) : this(ads, _nothing)
    {
    }
}

/// <summary>Hears what is asked of an advertisement and what becomes of it, on the thread on which it happens.</summary>
public abstract class AdsLifecycleObserver
{
    public virtual string Name => GetType().Name;

    public virtual void OnRequestShow(AdsBundle bundle) { }

    public virtual void OnRequestHide(AdsBundle bundle) { }

    public virtual void OnRequestLoad(AdsBundle bundle) { }

    public virtual void OnRefreshState(AdsBundle bundle) { }

    public virtual void OnRequestDispose(AdsBundle bundle) { }

    public virtual void OnRequestReset(AdsBundle bundle) { }

    public virtual void OnAdLoaded(AdsBundle bundle) { }

    public virtual void OnAdLoadFailed(AdsBundle bundle) { }

    public virtual void OnAdDisplayFailed(AdsBundle bundle) { }

    public virtual void OnAdDisplayed(AdsBundle bundle) { }

    public virtual void OnAdClicked(AdsBundle bundle) { }

    /// <summary>The player has closed it.</summary>
    public virtual void OnAdHidden(AdsBundle bundle) { }

    public virtual void OnAmazonRequestCompleted(AdsBundle bundle) { }

    /// <summary>The player has earned what it promised. It is still open.</summary>
    public virtual void OnAdRewarded(AdsBundle bundle) { }
}
