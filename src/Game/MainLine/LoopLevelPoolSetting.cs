using Levels;

namespace QXGame;

/// <summary>The folders of the loop levels, one for each difficulty.</summary>
public sealed class LoopLevelPoolSetting
{
    public List<LoopLevelPool> poolPaths = [];
}

public sealed class LoopLevelPool
{
    public LevelDifficulty difficulty;
    public string path = "";
}
