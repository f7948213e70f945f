using Engine;

namespace Pelko;

/// <summary>Records the SDK's own events.</summary>
public delegate void PelkoEventRecorder(string name, IReadOnlyDictionary<string, object?> parameters);

/// <summary>Hands the SDK's own events to whoever records them; while there is nobody they are dropped.</summary>
public static class AnalyticsUtils
{
    static readonly Static<PelkoEventRecorder> _current = new();

    public static void SetRecorder(PelkoEventRecorder? recorder) => _current.Value = recorder;

    public static void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters) => _current.Value?.Invoke(name, parameters);
}
