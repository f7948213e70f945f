using Engine;

namespace Pelko;

/// <summary>The one way out for events. Nobody collects them yet: they stand in the log.</summary>
public sealed class PelkoAnalytics
{
    const string Tag = "[Analytics]";

    static readonly Static<PelkoAnalytics> _current = new();

    public static PelkoAnalytics Instance => _current.GetOrMake(static () => new PelkoAnalytics());

    /// <summary>Adds a receiver. Later than the start-up's first phase it is refused.</summary>
    public void RegisterTransmitter(AnalyticsTransmitter transmitter)
    {
    }

    /// <summary>Tells an event to all receivers that it is meant for. May be called from any thread.</summary>
    public void LogEvent(string name, IReadOnlyDictionary<string, object?>? parameters = null, AppEventOptions? options = null) =>
        LogPelkoEvent(name, parameters ?? new Dictionary<string, object?>());

    /// <summary>Logs an event that is meant for the makers' own collector alone.</summary>
    public void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
        Log.D($"{Tag} --- LogEvent PelkoAnalytics:{name} | raw: {Json.Write(parameters)}", Tag);

    /// <summary>Tells all receivers something about the player.</summary>
    public void SetUserProperty(string key, string value)
    {
    }

    /// <summary>Notes an event that a receiver has sent later than it was logged.</summary>
    public void DeferredRecordEvent(string name, IReadOnlyDictionary<string, object?> parameters, AnalyticsCapabilities capabilities)
    {
    }
}
