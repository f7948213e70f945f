using System.Globalization;
using System.Text.Json;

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
    const string Experiment = "pelko_ab_";
    const int LongestExperiment = 20;

    static readonly IReadOnlyDictionary<string, string> _nothing = new Dictionary<string, string>();

    /// <summary>Before anything was read.</summary>
    public static readonly RemoteConfigGetter None = new(RemoteConfigLastFetchStatus.Pending, _nothing, _nothing);

    /// <summary>When the source has answered last; null before it has.</summary>
    public DateTimeOffset? LastFetchTime { get; init; }

    /// <summary>Whether a fetch has ended, well or not.</summary>
    public bool IsActive => LastFetchStatus != RemoteConfigLastFetchStatus.Pending;

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => Remote.GetValueOrDefault(name) ?? Defaults.GetValueOrDefault(name, "");

    /// <summary>Every value under its key and source, such as "ads_config [Remote]" or "coin_config [Default]", and how the last fetch went.</summary>
    public Dictionary<string, string> AllData() =>
        new(Defaults.Keys.Union(Remote.Keys).Select(key => KeyValuePair.Create($"{key} [{(Remote.ContainsKey(key) ? "Remote" : "Default")}]", GetString(key))))
        {
            ["last_fetch_remote_config_time"] = LastFetchTime?.ToString(CultureInfo.InvariantCulture) ?? "",
            ["last_fetch_remote_config_status"] = LastFetchStatus.ToString(),
        };

    /// <summary>The experiments that the player takes part in. Any remote JSON object may hold some: its "pelko_ab_speed" is here "ab_speed".</summary>
    public Dictionary<string, string> GetAbProperties()
    {
        Dictionary<string, string> experiments = [];
        foreach (var (key, text) in Remote)
        {
            if (!text.Contains(Experiment))
                continue;
            try
            {
                using var value = JsonDocument.Parse(text);
                foreach (var member in value.RootElement.EnumerateObject().Where(static member => member.Name.Contains(Experiment)))
                {
                    string name = member.Name.Replace(Experiment, "");
                    bool isValid = name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_');
                    if (!isValid || name.Length > LongestExperiment)
                        Log.W($"abName({name}) {(isValid ? "is too long and cut" : "is invalid")}!");
                    if (isValid)
                        experiments["ab_" + name[..Math.Min(name.Length, LongestExperiment)]] = member.Value.ToString();
                }
            }
            catch (Exception fault) when (fault is JsonException or InvalidOperationException)
            {
                Log.W($"{key} holds no experiment that can be read: {fault.Message}");
            }
        }
        return experiments;
    }
}
