namespace Levels;

/// <summary>A packaged sequence of levels, in play order.</summary>
public sealed class LevelMapConfig
{
    public string? label;
    public List<int> levelIds = [];

    /// <summary>-1 outside the list.</summary>
    public int GetLevelId(int index) => index >= 0 && index < levelIds.Count ? levelIds[index] : -1;
}
