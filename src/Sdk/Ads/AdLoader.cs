using Engine;

namespace Pelko;

/// <summary>Seconds to wait after a load that failed, each time twice as long.</summary>
public sealed class AdPauses
{
    public int retry_min_s = 10;
    public int retry_max_s = 600;
}

/// <summary>Keeps one advertisement loaded. Belongs to the main thread.</summary>
/// <param name="find">Gets the advertisement; asked again as long as it gives a placeholder.</param>
public abstract class AdLoader(Func<Task<Ads>> find)
{
    protected const string Tag = "Ads";

    /// <summary>Seconds after which a load of which nothing is heard has failed.</summary>
    const double Patience = 60;

    bool _hasFailed, _isWanted;

    /// <summary>Null before there is one to load.</summary>
    public Ads? Ads { get; private set; }

    /// <summary>Hear of the advertisement, from its first load on.</summary>
    internal CompositeAdsLifecycleObserver Observers { get; } = new();

    protected bool IsLoaded => Ads is { IsLoaded: true };

    /// <summary>Whether the present one is in use, so that another need not be loaded yet.</summary>
    protected virtual bool IsInUse => false;

    /// <summary>Loads one now and again after each that is used up; after failures with growing pauses. Never ends.</summary>
    public async Task Run(AdPauses pauses)
    {
        double shortest = Math.Max(pauses.retry_min_s, 1), pause = shortest;
        while (true)
        {
            if (await Load())
            {
                pause = shortest;
                await Clock.Until(() => !IsLoaded && !IsInUse);
                continue;
            }
            _isWanted = false;
            double end = RealClock.Now + pause;
            await Clock.Until(() => _isWanted || RealClock.Now >= end);
            pause = Math.Min(pause * 2, Math.Max(pauses.retry_max_s, shortest));
        }
    }

    /// <summary>Ends the pause after a failure.</summary>
    protected void Hurry() => _isWanted = true;

    /// <summary>Called once, when there is something to observe.</summary>
    protected virtual void Watch(Ads ads) { }

    async Task<bool> Load()
    {
        try
        {
            if (await Find() is not { } ads)
                return false;
            _hasFailed = false;
            ads.OnRequestLoad(new AdsBundle(ads));
            if (await ads.RequestLoad() != AdCause.Success)
                return false;
            double end = RealClock.Now + Patience;
            await Clock.Until(() => ads.IsLoaded || _hasFailed || RealClock.Now >= end);
            return ads.IsLoaded;
        }
        catch (Exception fault)
        {
            Log.W($"An advertisement could not be loaded: {fault.Message}", Tag);
            return false;
        }
    }

    async Task<Ads?> Find()
    {
        if (Ads is not null)
            return Ads;
        var found = await find();
        if (found.IsPlaceholder)
            return null;
        found.AddObserver(new AdsLifecycleObserverDelegate(Tag, onAdLoadFailed: _ => _hasFailed = true, runOnMainThread: true));
        found.AddObserver(Observers);
        Watch(found);
        return Ads = found;
    }
}
