namespace Levels;

/// <summary>How one level is to be played.</summary>
public sealed class PlayOptions
{
    /// <summary>The board's entry is animated.</summary>
    public bool PlayEnter { get; set; }

    /// <summary>Saved play goes on; a <see cref="PlayData"/> comes with it.</summary>
    public bool IsContinue { get; set; }

    /// <summary>The same level once more.</summary>
    public bool IsReplay { get; set; }

    public bool DontLoseLives { get; set; }

    /// <summary>0 leaves the lives to the level's difficulty.</summary>
    public int OverrideMaxLives { get; set; }

    /// <summary>The level's place in the main line, 0 elsewhere. It comes back with every notice about the level.</summary>
    public int LevelTag { get; set; }

    /// <summary>Rewards, date and advertisements of a level; the keys stand in <see cref="LevelMisc"/>.</summary>
    public IReadOnlyDictionary<string, string>? Extra { get; set; }
}
