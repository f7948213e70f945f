using Levels;

namespace QXGame;

/// <summary>The level being played.</summary>
public sealed class LevelContext(LevelConfig level, int lineColorCount, Random random) : LevelState(level, lineColorCount, random)
{
    /// <summary>Null while no level is played.</summary>
    public static LevelContext? Instance => null;

    /// <summary>Place in the main line from 0, or 0 elsewhere.</summary>
    public int LevelIndex { get; }
}
