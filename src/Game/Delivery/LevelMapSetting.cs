using Levels;

namespace QXGame;

/// <summary>One packaged sequence of levels.</summary>
public sealed class LevelMapSetting
{
    public LevelMapConfig levelMapConfig = new();
}
