namespace Pelko;

/// <summary>A view or page that the navigator can lead to.</summary>
public interface INavigable
{
    RoutePath RoutePath { get; }

    /// <summary>Learns when the player sees this target. Null when nothing needs to know.</summary>
    LifecycleController? Controller { get; }

    /// <summary>Once, when the target becomes the top route.</summary>
    void OnNavigationCreate();

    /// <summary>Once, when its route ends.</summary>
    void OnNavigationDestroy();

    /// <summary>Each time the route above it has ended.</summary>
    void OnNavigationTransitionIn();

    /// <summary>Each time another route covers it.</summary>
    void OnNavigationTransitionOut();
}
