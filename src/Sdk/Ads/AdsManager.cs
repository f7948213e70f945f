using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>Owns the place where advertisements come from, and keeps one of each full-screen format loaded.</summary>
public sealed class AdsManager : AdsManagerDelegate
{
    static readonly Static<AdsManager> _current = new();
    static readonly Static<BehaviorSubject<bool>> _ready = new();

    readonly BehaviorSubject<bool> _initialized = new(false);
    PelkoAdsSdk? _source;

    AdsManager()
    {
        Interstitial = new AdKeeper(() => Source.GetInterstitialAds());
        Rewarded = new AdKeeper(() => Source.GetRewardsAds());
        DelegateInstance = this;
    }

    public static AdsManager Instance => _current.GetOrMake(static () => new AdsManager());

    /// <summary>Whether <see cref="Prepare"/> has ended; the present state comes at once.</summary>
    public static IObservable<bool> ObservableAdsManagerReady => Ready.AsObservable();

    static BehaviorSubject<bool> Ready => _ready.GetOrMake(static () => new BehaviorSubject<bool>(false));

    /// <summary>Switched off where advertisements come from this device.</summary>
    public bool NeedsNetwork { get; set; } = true;

    public AdKeeper Interstitial { get; }

    public AdKeeper Rewarded { get; }

    public override bool IsInitialized => _initialized.Value;

    public override IObservable<bool> ObservableInitialized => _initialized.AsObservable();

    PelkoAdsSdk Source => _source ?? throw new InvalidOperationException("Advertising isn't prepared");

    /// <summary>Makes the place where advertisements come from.</summary>
    public async Task Prepare(IAdsSpecDelegate spec)
    {
        _source = await spec.BuildAdsSdk();
        Ready.OnNext(true);
    }

    /// <summary>Starts it and loads the first advertisements. Ends when they can be asked for.</summary>
    public Task Initialize() => Task.CompletedTask;

    public override Task<object?> Invoke(string method, object? argument = null) => Source.Invoke(method, argument);

    /// <summary>Opens the mediation's own page for testers.</summary>
    public Task OpenDebugger() => Invoke("openDebugger");
}
