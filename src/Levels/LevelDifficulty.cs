namespace Levels;

public enum LevelDifficulty
{
    Normal,
    Hard,
    SuperHard,
}
