using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>The scene in which levels are played, and the only way to start one.</summary>
public sealed partial class LevelWorld : SceneSingleton<LevelWorld>
{
    public LevelCamera levelCamera = null!;
    public GridBoard gridBoard = null!;
    public LevelSegments levelSegments = null!;

    public static bool HasInstance => Exists;

    public LevelCamera LevelCamera => levelCamera;

    public GridBoard GridBoard => gridBoard;

    public LevelSegments LevelSegments => levelSegments;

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

    /// <summary>Takes the present palette's colours.</summary>
    public void RefreshPalette()
    {
        if (levelSegments.IsAlive())
            levelSegments.RefreshPalette();
    }

    /// <summary>The last arrow has left the rules; its picture is still on its way out.</summary>
    public void FinishLevel()
    {
    }

    /// <summary>An arrow has run into another one for the first time.</summary>
    public void LostLife() => LevelContext.Instance?.LostLife();
}
