using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>Knows the routes that are open, the topmost last, and tells their targets when they come and go.</summary>
/// <remarks>The route of a component ends with the component, so that nothing here keeps a closed view alive.</remarks>
public sealed class Navigator
{
    sealed record Route(RoutePath Path, INavigable Target, TaskCompletionSource<object?> Result)
    {
        public LifecycleController? Controller { get; set; }

        public bool IsGone => Target is Component component && !component.IsAlive();
    }

    static readonly Static<Navigator> _current = new();

    readonly List<Route> _routes = [];
    readonly BehaviorSubject<NavigatorRouting> _routing = new(NavigatorRouting.Invalid);

    public static Navigator Instance => _current.GetOrMake(() => new Navigator());

    public NavigatorRouting CurrentRouting => _routing.Value;

    /// <summary>The present routing at once, then every change.</summary>
    public IObservable<NavigatorRouting> ObservableRouting => _routing.AsObservable();

    /// <summary>
    /// Opens a route to the target, whose create hook has run when this returns. Nothing happens when the route on top has
    /// the very same route path object. A failing hook undoes the route and reaches the caller.
    /// </summary>
    /// <returns>Completes with the result given to <see cref="Back"/>, or with null when the target leaves.</returns>
    public Task<object?> NavigateTo(INavigable target, object? args = null, bool isDialog = false)
    {
        DropGone();
        var previous = _routes.LastOrDefault();
        if (previous is not null && ReferenceEquals(previous.Path, target.RoutePath))
            return previous.Result.Task;

        previous?.Target.OnNavigationTransitionOut();
        var route = new Route(target.RoutePath, target, new(TaskCreationOptions.RunContinuationsAsynchronously));
        _routes.Add(route);
        try
        {
            target.OnNavigationCreate();
        }
        catch
        {
            _routes.Remove(route);
            throw;
        }
        if (target is Component component)
            component.Node.Add<RouteEnd>().Target = target;
        route.Controller = target.Controller;
        _routing.OnNext(new(route.Path, previous?.Path ?? RoutePath.Invalid, args, isDialog));
        route.Controller?.Initialize(new(route.Path, args));
        return route.Result.Task;
    }

    /// <summary>Ends the topmost route and hands the result to whoever opened it.</summary>
    /// <returns>False when no route is open.</returns>
    public bool Back(object? result = null)
    {
        DropGone();
        if (_routes.Count == 0)
            return false;
        End(_routes[^1], result);
        return true;
    }

    /// <summary>Ends every route to the target, wherever it stands.</summary>
    public void Leave(INavigable target) => EndAll(route => route.Target == target);

    void DropGone() => EndAll(static route => route.IsGone);

    void EndAll(Predicate<Route> isOver)
    {
        while (_routes.FindLast(isOver) is { } route)
            End(route, null);
    }

    void End(Route route, object? result)
    {
        bool wasTop = route == _routes[^1];
        _routes.Remove(route);
        route.Controller?.Dispose();
        route.Target.OnNavigationDestroy();
        if (wasTop)
            Uncover(route.Path);
        route.Result.TrySetResult(result);
    }

    void Uncover(RoutePath left)
    {
        var top = _routes.LastOrDefault(route => !route.IsGone);
        top?.Target.OnNavigationTransitionIn();
        _routing.OnNext(new(top?.Path ?? RoutePath.Invalid, left));
    }
}

/// <summary>Ends the routes to a component when its node is destroyed.</summary>
sealed class RouteEnd : Component
{
    public INavigable? Target { get; set; }

    protected override void OnDestroy()
    {
        if (Target is not null)
            Navigator.Instance.Leave(Target);
    }
}
