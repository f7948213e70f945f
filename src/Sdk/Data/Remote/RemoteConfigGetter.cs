using System.Globalization;
using System.Text.Json;
using LogLevel = Pelko.SDK.Norvex.Logger.LogLevel;

namespace Pelko;

public enum RemoteConfigLastFetchStatus
{
    Success = 0,
    Failure = 1,
    Pending = 2,
}

/// <summary>Names of experiments that are too long, or that hold more than letters, digits and "_".</summary>
/// <param name="fault">Of the last text that could not be read.</param>
public sealed class InvalidAbPropertyKeysException(IEnumerable<string> names, Exception? fault) : Exception($"Experiments have invalid names: {string.Join(", ", names)}", fault);

/// <summary>The tunable values as they were after one fetch. Of each key one text counts: the source's, else this build's, else the app's own.</summary>
/// <param name="Defaults">The app's own.</param>
/// <param name="BuiltIn">What this build holds for all keys of which the source says nothing.</param>
/// <param name="Remote">What the source has said last, also when a later fetch failed.</param>
public sealed record RemoteConfigGetter(
    RemoteConfigLastFetchStatus LastFetchStatus, IReadOnlyDictionary<string, string> Defaults,
    IReadOnlyDictionary<string, string> BuiltIn, IReadOnlyDictionary<string, string> Remote)
{
    const string Experiment = "pelko_ab_";
    const int LongestExperiment = 20;

    static readonly IReadOnlyDictionary<string, string> _nothing = new Dictionary<string, string>();

    /// <summary>Before anything was read.</summary>
    public static readonly RemoteConfigGetter None = new(RemoteConfigLastFetchStatus.Pending, _nothing, _nothing, _nothing);

    /// <summary>When the source has answered last; null before it has.</summary>
    public DateTimeOffset? LastFetchTime { get; init; }

    /// <summary>Whether a fetch has ended, well or not.</summary>
    public bool IsActive => LastFetchStatus != RemoteConfigLastFetchStatus.Pending;

    IEnumerable<string> Keys => Defaults.Keys.Union(BuiltIn.Keys).Union(Remote.Keys);

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => GetTexts(name).FirstOrDefault("");

    /// <summary>The text that counts, and after it those that stand in for it where it is damaged.</summary>
    public IEnumerable<string> GetTexts(string name) =>
        new[] { Remote, BuiltIn, Defaults }.Select(texts => texts.GetValueOrDefault(name)).OfType<string>();

    /// <summary>Every value under its key and source, such as "ads_config [Remote]" or "coin_config [Default]", and how the last fetch went.</summary>
    public Dictionary<string, string> AllData() =>
        new(Keys.Select(key => KeyValuePair.Create($"{key} [{(Remote.ContainsKey(key) ? "Remote" : "Default")}]", GetString(key))))
        {
            ["last_fetch_remote_config_time"] = LastFetchTime?.ToString(CultureInfo.InvariantCulture) ?? "",
            ["last_fetch_remote_config_status"] = LastFetchStatus.ToString(),
        };

    /// <summary>The experiments that the player takes part in. Any JSON object may hold some: its "pelko_ab_speed" is here "ab_speed".</summary>
    public Dictionary<string, string> GetAbProperties()
    {
        Dictionary<string, string> experiments = [];
        HashSet<string> invalid = [];
        Exception? damage = null;
        foreach (string text in Keys.Select(GetString).Where(static text => text.Contains(Experiment)))
        {
            try
            {
                using var value = JsonDocument.Parse(text);
                foreach (var member in value.RootElement.EnumerateObject().Where(static member => member.Name.Contains(Experiment)))
                {
                    string name = member.Name.Replace(Experiment, "");
                    if (!name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
                    {
                        Log.W($"abName({name}) length is invalid! {name}");
                        invalid.Add(name);
                        continue;
                    }
                    if (name.Length > LongestExperiment)
                        invalid.Add(name);
                    experiments["ab_" + name[..Math.Min(name.Length, LongestExperiment)]] = member.Value.ToString();
                }
            }
            catch (Exception fault) when (fault is JsonException or InvalidOperationException)
            {
                Log.W($"decode json error! {fault.Message}");
                damage = fault;
            }
        }
        if (invalid.Count > 0)
        {
            var failure = new InvalidAbPropertyKeysException(invalid, damage);
            PelkoSdk.CrashCaptured(new(LogLevel.Warning, failure.Message, Exception: failure));
        }
        return experiments;
    }
}
