namespace Pelko;

/// <summary>Whether the program is seen, whether it runs, and where the player is.</summary>
public sealed record LifecycleSnapshot(bool IsForeground, bool IsResumed, NavigatorRouting Routing)
{
    /// <summary>Stands before the first real one.</summary>
    public static readonly LifecycleSnapshot Invalid = new(false, false, NavigatorRouting.Invalid);
}

/// <summary>A snapshot as one controller sees it.</summary>
public sealed record LifecycleInfo(LifecycleSnapshot Snapshot, bool IsTopRoute)
{
    public bool IsResumed() => Snapshot is { IsResumed: true, IsForeground: true } && IsTopRoute;

    public override string ToString() => $"LifecycleInfo{{snapshot: {Snapshot}, topRoute: {IsTopRoute}}}";
}

public interface ILifecycleObserver
{
    void OnLifecycleChanged(LifecycleSnapshot snapshot);
}
