namespace QXGame;

/// <summary>Names of all that is reported about delivered levels, and how a file is described.</summary>
public static class LevelDeliveryTelemetryContract
{
    public const string EventPrefix = "level_delivery_";
    public const string FetchFailedEvent = EventPrefix + "fetch_failed";
    public const string CacheWriteFailedEvent = EventPrefix + "cache_write_failed";
    public const string FetchRecoveredEvent = EventPrefix + "fetch_recovered";
    public const string DataCorruptEvent = EventPrefix + "data_corrupt";
    public const string ConfigAdjustedEvent = EventPrefix + "config_adjusted";
    public const string SequenceResolvedEvent = EventPrefix + "sequence_resolved";
    public const string DrainStartEvent = EventPrefix + "drain_start";
    public const string DrainEndEvent = EventPrefix + "drain_end";
    public const string FallbackSelectedEvent = EventPrefix + "fallback_selected";

    public const string TrackParameter = "track", TrackMain = "main", TrackDaily = "daily", TrackUnknown = "unknown";
    public const string FilePathParameter = "file_path", ResolvedSequenceIdParameter = "resolved_sequence_id";
    public const string FileKindParameter = "file_kind", FileKindLevel = "level", FileKindSequence = "sequence", FileKindUnknown = "unknown";

    /// <summary>In UTF-16 units.</summary>
    public const int MaxStringParameterLength = 100;

    public static readonly IReadOnlyList<string> AllEvents =
    [
        FetchFailedEvent, CacheWriteFailedEvent, FetchRecoveredEvent, DataCorruptEvent, ConfigAdjustedEvent, SequenceResolvedEvent,
        DrainStartEvent, DrainEndEvent, FallbackSelectedEvent,
    ];

    public static Dictionary<string, object?> CreateEventParameters() => [];

    public static void AddFileIdentity(Dictionary<string, object?> parameters, string? logicalPath)
    {
        AddStringParameter(parameters, FilePathParameter, logicalPath);
        AddStringParameter(parameters, TrackParameter, ClassifyTrack(logicalPath));
        AddStringParameter(parameters, FileKindParameter, ClassifyFileKind(logicalPath));
    }

    /// <summary>Adds a text, cut where it is too long and empty where there is none.</summary>
    /// <exception cref="ArgumentException">There is no map or no key.</exception>
    public static void AddStringParameter(Dictionary<string, object?> parameters, string key, string? value)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        if (string.IsNullOrEmpty(key))
            throw new ArgumentException("parameter key must not be empty", nameof(key));
        parameters[key] = TruncateStringParameter(value) ?? "";
    }

    /// <summary>Never leaves half a character.</summary>
    public static string? TruncateStringParameter(string? value)
    {
        if (value is not { Length: > MaxStringParameterLength })
            return value;
        bool splits = char.IsSurrogatePair(value, MaxStringParameterLength - 1);
        return value[..(splits ? MaxStringParameterLength - 1 : MaxStringParameterLength)];
    }

    public static string ClassifyTrack(string? logicalPath) => NormalizeTrack(SegmentAt(logicalPath, 0));

    public static string NormalizeTrack(string? track) => track is TrackMain or TrackDaily ? track : TrackUnknown;

    public static string ClassifyFileKind(string? logicalPath) => SegmentAt(logicalPath, 1) switch
    {
        "level" => FileKindLevel,
        "seq" => FileKindSequence,
        _ => FileKindUnknown,
    };

    /// <summary>A part of the path, counted from 0; null when it is empty or missing, and in a path that no delivered file has.</summary>
    public static string? SegmentAt(string? logicalPath, int index)
    {
        if (string.IsNullOrEmpty(logicalPath) || logicalPath[0] == '/' || logicalPath.Contains('\\'))
            return null;
        return logicalPath.Split('/').ElementAtOrDefault(index) is { Length: > 0 } segment ? segment : null;
    }
}
