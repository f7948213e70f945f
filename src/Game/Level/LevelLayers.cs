namespace QXGame;

/// <summary>Render layers of the level world beside the usual one; each has a camera of its own.</summary>
public static class LevelLayers
{
    /// <summary>Above the interface.</summary>
    public const string SceneOverUI = "SceneOverUI";

    /// <summary>Only in the level's picture.</summary>
    public const string ScreenShot = "ScreenShot";
}
