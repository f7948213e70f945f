namespace Pelko;

/// <summary>Something that the game adds to the SDK, with children of its own. All take part in start-up and in changes of the account.</summary>
/// <param name="children">Can be added to until the start-up.</param>
/// <param name="priority">Of siblings, the one with the greatest starts first.</param>
public class PelkoPackage(string name, List<PelkoPackage>? children = null, int priority = 0)
{
    readonly List<PelkoPackage> _children = children ?? [];

    public string Name => name;

    /// <summary>Awaited by the start-up: only for what must be there before the game begins.</summary>
    public virtual Task Initialize() => Task.CompletedTask;

    /// <summary>Begun by the start-up after all packages' <see cref="Initialize"/>, and awaited by nobody.</summary>
    public virtual Task InitializeAsync() => Task.CompletedTask;

    /// <summary>Deletes what is kept here for all accounts.</summary>
    public virtual Task ClearAccountData() => Task.CompletedTask;

    /// <summary>Keeps the present account's data under its old name, and takes up what is kept under the new one.</summary>
    public virtual Task SwitchSession(string oldToken, string newToken) => Task.CompletedTask;

    /// <summary>Awaits <see cref="ClearAccountData"/> of this package, then of all below it, siblings in the order of their list.</summary>
    public Task DispatchClearAccountData() => Dispatch(static package => package.ClearAccountData());

    /// <summary>As <see cref="DispatchClearAccountData"/>, with <see cref="SwitchSession"/>.</summary>
    public Task DispatchSwitchSession(string oldToken, string newToken) => Dispatch(package => package.SwitchSession(oldToken, newToken));

    /// <summary>This package, or the first below it that is a T; depth first.</summary>
    public T? ObtainPackage<T>() where T : PelkoPackage =>
        this as T ?? _children.Select(static child => child.ObtainPackage<T>()).FirstOrDefault(static found => found is not null);

    /// <summary>This package and all below it, in the order in which they start.</summary>
    internal IEnumerable<PelkoPackage> InStartOrder() =>
        _children.OrderByDescending(static child => child.Priority).SelectMany(static child => child.InStartOrder()).Prepend(this);

    int Priority => priority;

    async Task Dispatch(Func<PelkoPackage, Task> act)
    {
        await act(this);
        foreach (var child in _children)
            await child.Dispatch(act);
    }
}

/// <summary>The top of the package tree.</summary>
public class PelkoRoot(List<PelkoPackage> children, int priority) : PelkoPackage("root", children, priority);
