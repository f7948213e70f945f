namespace Pelko;

/// <summary>What the player should be told about what is kept for them.</summary>
public enum StorageNotice
{
    /// <summary>The saved progress was damaged, and is back.</summary>
    Restored,

    /// <summary>The saved progress can't be read, so that everything begins anew.</summary>
    Unreadable,

    /// <summary>What happens now may be gone when the game ends.</summary>
    Unsaved,
}
