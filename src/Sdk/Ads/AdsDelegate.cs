namespace Pelko;

/// <summary>One advertisement, as those see it who ask for it. It tells its observers what is asked of it and what becomes of it.</summary>
public abstract class AdsDelegate : CompositeAdsLifecycleObserver
{
    /// <summary>Stands in for one that could not be made, and never loads.</summary>
    public virtual bool IsPlaceholder => false;

    /// <summary>Null where there is no unit.</summary>
    public abstract AdUnitId? AdUnitId { get; }

    public abstract AdType AdType { get; }

    public abstract Task<AdState> GetState();

    /// <summary>Success only says that loading has begun; the observers hear how it ends.</summary>
    public abstract Task<AdCause> RequestLoad();

    /// <summary>Success only says that it is about to come; the observers hear the rest.</summary>
    /// <param name="scene">The place in the game, as reports name it.</param>
    public abstract Task<AdCause> RequestShow(string scene, bool ignoreCheck = false, IReadOnlyDictionary<string, object?>? parameters = null);

    /// <returns>False where it can't be hidden.</returns>
    public abstract Task<bool> RequestHide();

    public abstract Task<bool> RequestDispose();

    public void AddObserver(AdsLifecycleObserver observer) => Add(observer);
}

/// <summary>An advertisement that knows whether it is loaded.</summary>
public abstract class Ads : AdsDelegate
{
    volatile bool _isLoaded;

    public bool IsLoaded => _isLoaded;

    public virtual void SetLoaded(bool loaded) => _isLoaded = loaded;
}

/// <summary>Stands where no advertisement could be made.</summary>
public sealed class FakeAds : Ads
{
    public static FakeAds Instance { get; } = new();

    public override bool IsPlaceholder => true;

    public override AdUnitId? AdUnitId => null;

    public override AdType AdType => AdType.Unknown;

    public override void SetLoaded(bool loaded) { }

    public override Task<AdState> GetState() => Task.FromResult(AdState.Created);

    public override Task<AdCause> RequestLoad() => Task.FromResult(AdCause.LoadFailed);

    public override Task<AdCause> RequestShow(string scene, bool ignoreCheck, IReadOnlyDictionary<string, object?>? parameters) =>
        Task.FromResult(AdCause.InvalidInstance);

    public override Task<bool> RequestHide() => Task.FromResult(false);

    public override Task<bool> RequestDispose() => Task.FromResult(false);
}
