using Engine;

namespace Pelko;

/// <summary>The one way out for events. Nobody collects them yet: they stand in the log.</summary>
public sealed class PelkoAnalytics
{
    const string Tag = "[Analytics]";

    static readonly Static<PelkoAnalytics> _current = new();

    public static PelkoAnalytics Instance => _current.GetOrMake(static () => new PelkoAnalytics());

    /// <summary>Logs an event that is meant for the maker's own collector alone.</summary>
    public void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
        Log.D($"{Tag} --- LogEvent PelkoAnalytics:{name} | raw: {Json.Write(parameters)}", Tag);
}
