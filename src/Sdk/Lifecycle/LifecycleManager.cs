using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>
/// Gathers whether the program runs, whether it is seen and where the player is, and tells observers once things have been
/// quiet for a moment. A program that only loses the focus goes on; it stops being resumed when it is set aside. That is
/// told at once, because no frame may follow.
/// </summary>
public sealed class LifecycleManager : Component
{
    const string Tag = nameof(LifecycleManager);

    /// <summary>A change followed by another within this time is passed over.</summary>
    public static readonly TimeSpan DebounceDuration = TimeSpan.FromMilliseconds(50);

    static readonly Static<LifecycleManager> _current = new();

    readonly LinkedList<ILifecycleObserver> _observers = [];
    readonly LinkedList<ILifecycleObserver> _pendingObservers = [];
    readonly BehaviorSubject<LifecycleSnapshot> _snapshot = new(LifecycleSnapshot.Invalid);
    readonly BehaviorSubject<bool> _resumed = new(true);
    readonly BehaviorSubject<bool> _foreground = new(true);
    readonly BehaviorSubject<bool> _paused = new(false);
    readonly BehaviorSubject<bool> _quitting = new(false);
    IDisposable? _changes;
    int _changeCount;

    /// <summary>Made on first use, on a node of its own.</summary>
    public static LifecycleManager Instance =>
        _current.Value is { } manager && manager.IsAlive() ? manager : _current.Value = new Node(Tag).Add<LifecycleManager>();

    /// <summary>True while the program runs, false while it is set aside. The present value comes at once, like in all these.</summary>
    public IObservable<bool> ObservableResumedStatus => _resumed.AsObservable();

    public IObservable<bool> ObservableForeground => _foreground.AsObservable();

    public IObservable<bool> ObservablePaused => _paused.AsObservable();

    /// <summary>True from the first pause on, since a program set aside may never come back, and at the end.</summary>
    public IObservable<bool> ObservableQuitting => _quitting.AsObservable();

    public IObservable<LifecycleSnapshot> ObservableLifecycle => _snapshot.AsObservable();

    /// <summary>The snapshots in a later frame on the main thread.</summary>
    public IObservable<LifecycleSnapshot> ObservableLifecycleMainThread => _snapshot.ObserveOn(MainThreadDispatcher.Context);

    public LifecycleSnapshot CurrentLifecycleSnapshot => _snapshot.Value;

    /// <summary>Starts the notices. A second call does nothing.</summary>
    public void Init()
    {
        if (_changes is not null)
            return;
        _changes = new CompositeDisposable(
            Navigator.Instance.ObservableRouting.Subscribe(_ => PassOn().Forget()),
            _resumed.Subscribe(_ => PassOn().Forget()),
            _foreground.Subscribe(_ => PassOn().Forget()));
        AppStateEventNotifier.AppStateChanged += HandleAppStateChanged;
        AppStateEventNotifier.StartListening().Forget();
    }

    /// <summary>The observer hears the next change after the present observers, and later ones before them.</summary>
    public void AddLifecycleObserver(ILifecycleObserver observer) => _pendingObservers.AddLast(observer);

    public void RemoveLifecycleObserver(ILifecycleObserver observer)
    {
        _observers.Remove(observer);
        _pendingObservers.Remove(observer);
    }

    protected override void OnFocus(bool focused)
    {
        Log.D($"OnApplicationFocus: {focused}", Tag);
        if (focused || _paused.Value)
            _resumed.OnNext(focused);
    }

    protected override void OnPause(bool paused)
    {
        Log.D($"OnApplicationPause: {paused}", Tag);
        _paused.OnNext(paused);
        _resumed.OnNext(!paused);
        if (paused)
            _quitting.OnNext(true);
    }

    protected override void OnQuit()
    {
        Log.D("OnApplicationQuit", Tag);
        _quitting.OnNext(true);
        LogState("Failed to log quit memory analytics event: ", new()
        {
            ["item_category"] = "quit",
            ["mem_allocated_mb"] = Environment.WorkingSet / 1048576.0,
            ["mem_reserved_mb"] = Device.ReservedMemory / 1048576.0,
            ["mem_mono_mb"] = GC.GetTotalMemory(false) / 1048576.0,
        });
    }

    protected override void OnDestroy()
    {
        _changes?.Dispose();
        AppStateEventNotifier.AppStateChanged -= HandleAppStateChanged;
    }

    async Task PassOn()
    {
        int change = ++_changeCount;
        await RealClock.Wait(DebounceDuration.TotalSeconds);
        if (change == _changeCount && this.IsAlive())
            OnLifecycleChanged();
    }

    void OnLifecycleChanged()
    {
        _changeCount++;
        var snapshot = new LifecycleSnapshot(_foreground.Value, _resumed.Value, Navigator.Instance.CurrentRouting);
        _snapshot.OnNext(snapshot);
        foreach (var observer in _observers.ToArray())
            Tell(observer, snapshot);
        while (_pendingObservers.First is { } pending)
        {
            _pendingObservers.Remove(pending);
            _observers.AddFirst(pending);
            Tell(pending.Value, snapshot);
        }
    }

    static void Tell(ILifecycleObserver observer, LifecycleSnapshot snapshot)
    {
        try
        {
            observer.OnLifecycleChanged(snapshot);
        }
        catch (Exception e)
        {
            Log.E($"{observer.GetType().Name} failed on a lifecycle change", Tag, e);
        }
    }

    void HandleAppStateChanged(AppState state)
    {
        bool foreground = state == AppState.Foreground;
        bool changed = _foreground.Value != foreground;
        if (changed)
            _foreground.OnNext(foreground);
        Log.D($"AppState changed to: {state} changed:{changed}", Tag);
        if (changed)
        {
            LogState("Failed to log lifecycle analytics event: ", new()
            {
                ["item_category"] = "lifecycle",
                ["foreground"] = foreground ? "true" : "false",
            });
        }
        if (changed && !foreground)
            OnLifecycleChanged();
    }

    static void LogState(string onFailure, Dictionary<string, object?> parameters)
    {
        try
        {
            PelkoAnalytics.Instance.LogPelkoEvent("pelkosdk_state", parameters);
        }
        catch (Exception e)
        {
            Log.E(onFailure + e.Message, Tag);
        }
    }
}
