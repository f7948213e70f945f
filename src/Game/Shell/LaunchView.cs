using Engine;

namespace QXGame;

/// <summary>The picture that covers the screen from the boot until there is something to see.</summary>
public static class LaunchView
{
    const string Path = "UIRoot/LaunchView";

    /// <summary>Uncovers the screen for good.</summary>
    public static void Remove() => Scene.Find(Path)?.Destroy();
}
