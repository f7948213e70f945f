namespace Pelko;

/// <summary>Where tunable values come from.</summary>
public interface IRemoteConfigService
{
    /// <summary>All that the source says now: a text, often JSON, for each key.</summary>
    Task<IReadOnlyDictionary<string, string>> Fetch();
}
