using Engine;

namespace QXGame;

/// <summary>What lies under the arrows: a dot where an arrow lay, and rays from their heads.</summary>
public sealed class GridBoard : Component
{
    /// <summary>The rays of all arrows are switched on.</summary>
    public bool IsShowAllHintLine { get; private set; }

    /// <summary>Puts a dot on every cell of the present level that an arrow covers or has covered.</summary>
    public void Initialize()
    {
    }

    public void Release()
    {
    }

    public void ShowAllDots(bool show)
    {
    }

    public void ShowHintLine(int id, bool show)
    {
    }

    public void ShowAllHintLine(bool show) => IsShowAllHintLine = show;

    public void RemoveHintLine(int id)
    {
    }

    /// <summary>Takes the colours of the present theme.</summary>
    public void RefreshColor()
    {
    }

    /// <summary>Lets all dots ripple out from the middle of the board and vanish.</summary>
    public void PlayNormalLevelEnding()
    {
    }
}
