namespace Pelko;

public enum RemoteConfigLastFetchStatus
{
    Success = 0,
    Failure = 1,
    Pending = 2,
}

/// <summary>The tunable values as they were after one fetch: those from afar over the app's own.</summary>
/// <param name="defaults">What holds where the source says nothing.</param>
/// <param name="remote">What the source said last, also when the present fetch failed.</param>
public sealed class RemoteConfigGetter(
    RemoteConfigLastFetchStatus status, IReadOnlyDictionary<string, string> defaults, IReadOnlyDictionary<string, string> remote)
{
    /// <summary>Whether a fetch has ended, well or not.</summary>
    public bool IsActive => status != RemoteConfigLastFetchStatus.Pending;

    public RemoteConfigLastFetchStatus LastFetchStatus => status;

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => remote.GetValueOrDefault(name) ?? defaults.GetValueOrDefault(name, "");

    /// <summary>Every value under its key and source, such as "ads_config [Remote]" or "ads_config [Default]".</summary>
    public Dictionary<string, string> AllData() => defaults.Keys.Union(remote.Keys)
        .ToDictionary(key => $"{key} [{(remote.ContainsKey(key) ? "Remote" : "Default")}]", GetString);
}
