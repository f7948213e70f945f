namespace Levels;

/// <summary>Where saved play of a level stopped.</summary>
public sealed class PlayData
{
    public int Lives { get; set; }

    /// <summary>The ids of the arrows still on the board.</summary>
    public List<int> RemainingSegments { get; set; } = [];

    /// <summary>The ids of the arrows that have already cost their life.</summary>
    public List<int> BlockedSegments { get; set; } = [];
}
