using System.Text.Json;
using Engine;

namespace Pelko;

/// <summary>Where tunable values come from.</summary>
public interface IRemoteConfigService
{
    /// <summary>All that the source says now: a text, often JSON, for each key.</summary>
    Task<IReadOnlyDictionary<string, string>> Fetch();
}

/// <summary>A built-in resource that holds one JSON object. It speaks for the source afar, which nobody runs.</summary>
sealed class BuiltInRemoteConfig(string resource) : IRemoteConfigService
{
    /// <summary>Has ended when it returns. A resource that is left out says nothing.</summary>
    public Task<IReadOnlyDictionary<string, string>> Fetch() => Task.FromResult(Read());

    public IReadOnlyDictionary<string, string> Read()
    {
        if (!Packages.Has(resource))
            return new Dictionary<string, string>();
        using var values = JsonDocument.Parse(Packages.LoadResource<string>(resource));
        return values.RootElement.EnumerateObject()
            .Where(static entry => entry.Value.ValueKind != JsonValueKind.Null)
            .ToDictionary(static entry => entry.Name, static entry => entry.Value.ToString());
    }
}
