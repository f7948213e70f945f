namespace Pelko;

public enum RemoteConfigLastFetchStatus
{
    Success = 0,
    Failure = 1,
    Pending = 2,
}

/// <summary>The tunable values as they were after one fetch.</summary>
/// <param name="Defaults">The app's own.</param>
/// <param name="Remote">What the source has said last, also when a later fetch failed.</param>
public sealed record RemoteConfigGetter(
    RemoteConfigLastFetchStatus LastFetchStatus, IReadOnlyDictionary<string, string> Defaults, IReadOnlyDictionary<string, string> Remote)
{
    static readonly IReadOnlyDictionary<string, string> _nothing = new Dictionary<string, string>();

    /// <summary>Before anything was read.</summary>
    public static readonly RemoteConfigGetter None = new(RemoteConfigLastFetchStatus.Pending, _nothing, _nothing);

    /// <summary>Whether a fetch has ended, well or not.</summary>
    public bool IsActive => LastFetchStatus != RemoteConfigLastFetchStatus.Pending;

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => Remote.GetValueOrDefault(name) ?? Defaults.GetValueOrDefault(name, "");

    /// <summary>Every value under its key and source, such as "ads_config [Remote]" or "coin_config [Default]".</summary>
    public Dictionary<string, string> AllData() =>
        Defaults.Keys.Union(Remote.Keys).ToDictionary(key => $"{key} [{(Remote.ContainsKey(key) ? "Remote" : "Default")}]", GetString);
}
