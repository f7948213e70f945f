using Engine;
using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>The scene in which levels are played, and the only way to start one.</summary>
/// <remarks>
/// Warmed up once. Each time the player enters play it is initialized, plays levels one after another, and is destroyed:
/// nothing but its pools remains then.
/// </remarks>
public sealed partial class LevelWorld : SceneSingleton<LevelWorld>
{
    /// <summary>How many arrows are built or taken away in one frame.</summary>
    const int PerFrameCount = 300;
    const int WarmArrows = 200;
    const int WarmArrowsPerFrame = 100;

    public LevelCamera levelCamera = null!;
    public LevelBackground levelBackground = null!;
    public GridBoard gridBoard = null!;
    public LevelSegments levelSegments = null!;
    public LevelSprites levelSprites = null!;

    LevelHint? _levelHint;
    LevelCameraAutoTracker? _levelCameraAutoTracker;
    bool _paused;

    /// <summary>The latest of the tasks that load, build or tear down. A teardown waits for the one before.</summary>
    Task _work = Task.CompletedTask;
    int _teardowns;

    public static bool HasInstance => Exists;

    public LevelCamera LevelCamera => levelCamera;

    public LevelBackground LevelBackground => levelBackground;

    public GridBoard GridBoard => gridBoard;

    public LevelSegments LevelSegments => levelSegments;

    public LevelSprites LevelSprites => levelSprites;

    /// <summary>A level is being loaded, built, entered or torn down; no other can be asked for.</summary>
    public bool IsLevelSwitching { get; private set; }

    /// <summary>Of the present or the last attempt.</summary>
    public Level? CurrentLevel { get; private set; }

    /// <summary>The picture of the level that was won last, when the game shows such pictures; gone with the next level.</summary>
    public Texture? LevelTex { get; private set; }

    /// <summary>Makes arrows ahead, so that the first level need not.</summary>
    public Task WarmUpAsync() => levelSegments.WarmupLineAsync(WarmArrows, WarmArrowsPerFrame);

    /// <summary>Makes the world ready for a run of play.</summary>
    public void Initialize()
    {
        CleanUp();
        UpdateByTheme();
        GameEvent.LevelFailedPlayOn.Add(OnLevelFailedPlayOn, this);
        GameEvent.ThemeChanged.Add(UpdateByTheme, this);
        _levelHint = new LevelHint();
        _levelHint.Init();
        _levelCameraAutoTracker = new LevelCameraAutoTracker();
        _levelCameraAutoTracker.Init();
    }

    /// <summary>Ends the run of play, whatever it is doing. <see cref="IsLevelSwitching"/> stays on until all is gone.</summary>
    public void DestroyWorld() => _work = DestroyWorldAsync(_work);

    /// <summary>Takes the line colours and background of a palette that has changed.</summary>
    public void RefreshPalette()
    {
        RefreshBackground();
        levelSegments.RefreshPalette();
        gridBoard.RefreshColor();
    }

    /// <summary>Shows the present board with the settings and colours that hold now.</summary>
    public void RefreshLook()
    {
        levelSegments.Reshape();
        gridBoard.Resize();
        UpdateByTheme();
    }

    /// <summary>Shows the whole board with the margins that hold now. One that is still entering keeps its own.</summary>
    public void Reframe()
    {
        if (IsLevelSwitching || LevelContext.Instance is not { } context)
            return;
        context.Reframe();
        levelCamera.PlayEnding();
    }

    protected override void OnUpdate()
    {
        if (_paused || IsLevelSwitching)
            return;
        _levelHint?.Tick(Clock.Delta);
        _levelCameraAutoTracker?.Tick(Clock.Delta);
    }

    void UpdateByTheme()
    {
        RefreshBackground();
        levelSegments.RefreshSegmentsView();
        gridBoard.RefreshColor();
    }

    void RefreshBackground()
    {
        if (ThemeManager.Instance.UsesPaletteBackground)
            levelBackground.ApplyColor(ThemeManager.Instance.GetBackgroundColor());
    }

    async Task DestroyWorldAsync(Task before)
    {
        _playLifecycle?.Close();
        _teardowns++;
        IsLevelSwitching = _paused = true;
        SetCameraInteraction(false);
        levelSprites.EndScene();
        try
        {
            await before;
            // The home page comes in over the board.
            await Clock.Wait(FadeInOutAnimation.Seconds);
            await ReleaseWorldAsync();
            CleanUp();
        }
        catch (Exception fault)
        {
            Log.E("Tearing down the level world", exception: fault);
        }
        if (--_teardowns == 0)
            IsLevelSwitching = false;
    }

    void CleanUp()
    {
        App.Event.RemoveEventTarget(this);
        ReleaseLevelTexture();
        _levelHint?.CleanUp();
        _levelCameraAutoTracker?.CleanUp();
        (_levelHint, _levelCameraAutoTracker) = (null, null);
    }
}
