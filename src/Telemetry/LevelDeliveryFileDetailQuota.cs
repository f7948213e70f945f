using static QXGame.LevelDeliveryTelemetryContract;

namespace QXGame;

/// <summary>
/// Lets through the first reports of one kind about delivered files, each once. Levels and sequences of both tracks have a place kept
/// for them, so that many failures of one kind of file don't hide the first of another.
/// </summary>
public sealed class LevelDeliveryFileDetailQuota
{
    public const int SharedCap = 6, ReservedScopeCount = 4, SessionCap = SharedCap + ReservedScopeCount;

    readonly HashSet<string> _reportedKeys = [];
    readonly bool[] _reservedScopeUsed = new bool[ReservedScopeCount];

    public int TrackedKeyCount => _reportedKeys.Count;

    public int SharedCount { get; private set; }

    /// <param name="dedupKey">What makes a report another one.</param>
    public bool TryAcquire(string? dedupKey, string? logicalPath)
    {
        if (string.IsNullOrEmpty(dedupKey) || _reportedKeys.Contains(dedupKey))
            return false;
        int scope = ReservedScopeIndex(logicalPath);
        if (scope >= 0 && !_reservedScopeUsed[scope])
            _reservedScopeUsed[scope] = true;
        else if (SharedCount < SharedCap)
            SharedCount++;
        else
            return false;
        return _reportedKeys.Add(dedupKey);
    }

    /// <returns>-1 for a file that no place is kept for.</returns>
    public static int ReservedScopeIndex(string? logicalPath) => (ClassifyTrack(logicalPath), ClassifyFileKind(logicalPath)) switch
    {
        (TrackMain, FileKindLevel) => 0,
        (TrackMain, FileKindSequence) => 1,
        (TrackDaily, FileKindLevel) => 2,
        (TrackDaily, FileKindSequence) => 3,
        _ => -1,
    };
}
