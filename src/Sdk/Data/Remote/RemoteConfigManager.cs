using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>The one place where tunable values are read. They hold from the first question on; a fetch changes them for all. For the main thread.</summary>
public sealed class RemoteConfigManager
{
    static readonly Static<RemoteConfigManager> _current = new();

    readonly BehaviorSubject<RemoteConfigGetter> _getters = new(new(RemoteConfigLastFetchStatus.Pending, new Dictionary<string, string>(), new Dictionary<string, string>()));

    public static RemoteConfigManager Instance => _current.GetOrMake(static () => new RemoteConfigManager());

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => _getters.Value.GetString(name);

    /// <summary>The present values at once, then those after each fetch.</summary>
    public IObservable<RemoteConfigGetter> ObserveConfigGetter() => _getters.AsObservable();

    /// <summary>A key's present text at once, then its text after each fetch, changed or not.</summary>
    public IObservable<string> ObserveString(string name) => _getters.Select(getter => getter.GetString(name));
}
