namespace Pelko;

/// <summary>Takes the SDK's own events before and after the analytics hub is there.</summary>
public static class AnalyticsUtils
{
    /// <summary>What records the SDK's events; while there is none they are dropped.</summary>
    public static Action<string, IReadOnlyDictionary<string, object?>>? PelkoEventRecorder { get; set; }

    public static void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters) =>
        PelkoEventRecorder?.Invoke(name, parameters);
}
