using Engine;

namespace Pelko;

/// <summary>Records the SDK's own events.</summary>
public delegate void PelkoEventRecorder(string name, IReadOnlyDictionary<string, object?> parameters);

/// <summary>Hands the SDK's own events to whoever records them; while there is nobody they are dropped.</summary>
public static class AnalyticsUtils
{
    static readonly Static<PelkoEventRecorder> Current = new();

    public static void SetRecorder(PelkoEventRecorder? recorder) => Current.Value = recorder;

    public static void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters) => Current.Value?.Invoke(name, parameters);
}
