namespace Pelko;

/// <summary>The name of a place that the player can be taken to, below that of its parent.</summary>
public sealed record RoutePath(string Name, bool SegmentSpecifier = false, RoutePath? Parent = null, bool IsAnonymous = false)
{
    public static readonly RoutePath Invalid = new("");

    /// <summary>The names from the topmost parent down, joined by "/".</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;
}

/// <summary>Which route is on top, and which one was before.</summary>
public sealed record NavigatorRouting(RoutePath Current, RoutePath Previous, object? Arguments = null, bool IsDialog = false)
{
    public static readonly NavigatorRouting Invalid = new(RoutePath.Invalid, RoutePath.Invalid);
}

/// <summary>What a controller learns about the route it belongs to.</summary>
public sealed record LifecycleBinding(RoutePath RoutePath, object? Arguments = null);
