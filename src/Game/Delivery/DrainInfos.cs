namespace QXGame;

/// <summary>Levels from afar are about to be fetched.</summary>
/// <param name="SequenceId">The main line's sequence.</param>
/// <param name="AlreadyCached">How many of them lie on the disk.</param>
public readonly record struct DrainStartInfo(string SequenceId, int RemoteTotal, int AlreadyCached);

/// <summary>All levels from afar were fetched or given up.</summary>
/// <param name="Result">"complete", "partial" when some were given up, or "noop" when there was none to fetch.</param>
public readonly record struct DrainEndInfo(string SequenceId, string Result, int RemoteTotal, int Succeeded, int GaveUp, float ElapsedSec);
