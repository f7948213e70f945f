namespace Engine;

/// <summary>The nodes of the running game, by name and type.</summary>
public static class Scene
{
    /// <summary>The nodes without a parent, in drawing order.</summary>
    public static IReadOnlyList<Node> Roots => Stage.Current.Roots;

    /// <summary>The active node at an absolute path such as "UIRoot/Root", or null.</summary>
    public static Node? Find(string path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var root in Roots)
        {
            if (!root.ActiveInHierarchy || !name.SequenceEqual(root.Name))
                continue;
            var found = slash < 0 ? root : root.Find(path[(slash + 1)..]);
            if (found is { ActiveInHierarchy: true })
                return found;
        }
        return null;
    }

    /// <summary>The first component of a type on an active node, parents first, or null.</summary>
    public static T? FindComponent<T>() where T : class
    {
        foreach (var root in Roots)
        {
            if (Search<T>(root) is { } found)
                return found;
        }
        return null;
    }

    static T? Search<T>(Node node) where T : class
    {
        if (!node.ActiveInHierarchy)
            return null;
        if (node.Get<T>() is { } here)
            return here;
        foreach (var child in node.children)
        {
            if (Search<T>(child) is { } below)
                return below;
        }
        return null;
    }
}
