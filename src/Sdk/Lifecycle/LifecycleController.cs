using System.Reactive.Disposables;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>Learns when its route is in front of the player: on top, in a program that is seen and runs.</summary>
/// <remarks>Resumed and paused come strictly in turn; the foreground hooks come whatever route is on top.</remarks>
public class LifecycleController : ILifecycleObserver, IDisposable
{
    readonly BehaviorSubject<LifecycleInfo> _info = new(new(LifecycleSnapshot.Invalid, false));
    string _routePath = "";

    public bool IsPaused { get; private set; } = true;

    public LifecycleInfo CurrentLifecycleInfo => _info.Value;

    /// <summary>The present info at once, then every change.</summary>
    public IObservable<LifecycleInfo> ObservableLifecycleInfo => _info.AsObservable();

    /// <summary>What ends with this controller.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];

    /// <summary>One added after the controller's end is disposed at once.</summary>
    public void AddSubscription(IDisposable subscription) => Subscriptions.Add(subscription);

    public virtual void OnLifecycleChanged(LifecycleSnapshot snapshot) => Refresh(new(snapshot, CheckIsTopRoute()));

    /// <summary>Binds the controller to its route and starts its notices.</summary>
    public virtual void Initialize(LifecycleBinding binding)
    {
        LifecycleManager.Instance.AddLifecycleObserver(this);
        _routePath = binding.RoutePath.Path;
        OnInit(binding);
        Refresh(new(LifecycleManager.Instance.CurrentLifecycleSnapshot, true));
        RefreshLater().Forget();
    }

    /// <summary>Ends the notices and the subscriptions. A second call does nothing.</summary>
    public virtual void Dispose()
    {
        if (Subscriptions.IsDisposed)
            return;
        Subscriptions.Dispose();
        OnDispose();
        LifecycleManager.Instance.RemoveLifecycleObserver(this);
        GC.SuppressFinalize(this);
    }

    protected virtual void DispatchResumed()
    {
        IsPaused = false;
        OnResumed();
    }

    protected virtual void DispatchPaused()
    {
        IsPaused = true;
        OnPaused();
    }

    protected virtual void OnInit(LifecycleBinding binding) { }

    protected virtual void OnAppForeground() { }

    protected virtual void OnResumed() { }

    protected virtual void OnPaused() { }

    protected virtual void OnAppBackground() { }

    protected virtual void OnDispose() { }

    /// <summary>The route may have changed again while its view was being opened.</summary>
    async Task RefreshLater()
    {
        await RealClock.Wait(0.05);
        var info = new LifecycleInfo(LifecycleManager.Instance.CurrentLifecycleSnapshot, CheckIsTopRoute());
        if (IsPaused || info != CurrentLifecycleInfo)
            Refresh(info);
    }

    bool CheckIsTopRoute() => Navigator.Instance.CurrentRouting.Current.Path == _routePath;

    void Refresh(LifecycleInfo info)
    {
        if (Subscriptions.IsDisposed)
            return;
        var old = CurrentLifecycleInfo;
        if (info != old)
            _info.OnNext(info);
        if (!old.Snapshot.IsForeground && info.Snapshot.IsForeground)
            OnAppForeground();
        if (!old.IsResumed() && info.IsResumed())
            DispatchResumed();
        if (old.IsResumed() && !info.IsResumed())
            DispatchPaused();
        if (old.Snapshot.IsForeground && !info.Snapshot.IsForeground)
            OnAppBackground();
    }
}
