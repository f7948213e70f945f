using Engine;
using Pelko;

namespace TQ;

/// <summary>A component that is set up by hand, after its fields.</summary>
public abstract class PelkoElement : Component
{
    public void Initialize() => OnInitialized();

    protected virtual void OnInitialized() { }
}

/// <summary>An element that the player can be taken to.</summary>
public abstract class LifecycleElement : PelkoElement, INavigable
{
    public abstract RoutePath RoutePath { get; set; }

    public abstract LifecycleController? Controller { get; }

    public virtual void OnNavigationCreate() { }

    public virtual void OnNavigationDestroy() { }

    public virtual void OnNavigationTransitionIn() { }

    public virtual void OnNavigationTransitionOut() { }
}
