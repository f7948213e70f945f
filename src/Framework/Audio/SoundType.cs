namespace TQ;

/// <summary>The channels of <see cref="AudioKit"/>.</summary>
public enum SoundType
{
    /// <summary>Effects.</summary>
    Voice,
    UI,
    Scene,

    /// <summary>Background music, one piece at a time.</summary>
    BGM,
}

public enum PlayState
{
    Free,
    Playing,
    Pause,
    Stop,
    Complete,
}
