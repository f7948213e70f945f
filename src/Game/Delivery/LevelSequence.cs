using Levels;

namespace QXGame;

/// <summary>The levels of one track in this launch.</summary>
/// <param name="Levels">Null when there is nothing to play.</param>
/// <param name="DefaultLevels">What ships with the game for this track.</param>
/// <param name="Id">Empty when there is nothing to play.</param>
public sealed record LevelSequence(LevelMapConfig? Levels, LevelMapConfig? DefaultLevels, string Id)
{
    public static readonly LevelSequence None = new(null, null, "");
}

/// <summary>Tells which levels a track plays, and why those.</summary>
/// <param name="Track">"main" or "daily".</param>
/// <param name="Source">"package_so", "remote_json" for one from afar, "fallback_default" when the wanted one was no use, or "empty".</param>
public readonly record struct SequenceResolvedInfo(
    string Track, string Source, string RequestedId, string DefaultId, string ResolvedId, int LevelCount);
