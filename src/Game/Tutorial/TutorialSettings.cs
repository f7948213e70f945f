using System.Numerics;

namespace QXGame;

public enum FollowLevel
{
    Id,
    Index,
}

public enum TutorialType
{
    NotFinger,
    Tap,
    ZoomOut,
}

public enum TargetType
{
    UiPos,
    Segment,
    UiElement,
}

public sealed class TutorialSettings
{
    public TutorialConfig[] tutorials = [];
}

/// <summary>One step that shows the player something, once.</summary>
public sealed class TutorialConfig
{
    public int id;

    /// <summary>Whether <see cref="level"/> is a level's id or its place in the main line.</summary>
    public FollowLevel followLevel;
    public int level;
    public TutorialType tutorialType;
    public TargetType targetType;
    public float uiPosX;
    public float uiPosY;
    public int segmentId;
    public string uiElement = "";
    public Vector2 uiOffset;
    public int rotation;
    public bool flip;

    /// <summary>A translation key, or empty.</summary>
    public string msg = "";

    /// <summary>Seconds until it closes by itself; 0 never.</summary>
    public float autoClose;
}
