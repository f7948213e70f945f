using Levels;
using TQ;

namespace QXGame;

/// <summary>The scene in which levels are played.</summary>
public sealed class LevelWorld : SceneSingleton<LevelWorld>
{
    public static bool HasInstance => Exists;

    /// <summary>A level is being loaded, built or torn down; no other can be asked for.</summary>
    public bool IsLevelSwitching { get; private set; }

    public Level? CurrentLevel { get; private set; }

    public Task WarmUpAsync() => Task.CompletedTask;

    public void Initialize()
    {
    }

    public void DestroyWorld()
    {
    }

    /// <param name="playData">Saved play to go on with, or null.</param>
    public void PlayLevel(Level level, PlayData? playData, PlayOptions options) => CurrentLevel = level;
}
