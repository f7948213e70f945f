using Levels;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>A level's board, arrows and camera by themselves, without the game's flow and interface around them.</summary>
sealed class LevelScene
{
    readonly Player _player;

    /// <param name="address">Of a level that ships with the game.</param>
    public LevelScene(Player player, string address, Theme theme = Theme.Dark, bool playEnter = false)
        : this(player, theme)
    {
        var package = QXGameConfig.Instance.gamePlayPackageSetting.packageName;
        Context = Show(Await(App.Res.LoadAssetAsync<LevelAsset>(address, address, package))!.levelConfig, playEnter);
    }

    /// <param name="prepare">Changes settings before the level is built.</param>
    public LevelScene(Player player, LevelConfig level, Theme theme = Theme.Dark, bool playEnter = false, Action? prepare = null)
        : this(player, theme)
    {
        prepare?.Invoke();
        Context = Show(level, playEnter);
    }

    LevelScene(Player player, Theme theme)
    {
        _player = player;
        player.Until(static () => LevelWorld.HasInstance && World.CurrentLevel is not null, "the game plays a level");
        World.DestroyWorld();
        player.Until(static () => !World.IsLevelSwitching, "the game's own level is gone");
        ThemeManager.Instance.CurrentTheme = theme;
    }

    public static LevelWorld World => LevelWorld.Instance;

    public LevelContext Context { get; } = null!;

    public bool HasEntered { get; private set; }

    public ArrowSegment Arrow(int id) => World.LevelSegments.Segments[id];

    /// <summary>Taps an arrow as the camera tells it.</summary>
    public void Tap(int id) => GameEvent.SegmenClick.Raise(id);

    /// <summary>Taps an arrow and lets frames pass until it rests or has left.</summary>
    /// <returns>How many frames that took.</returns>
    public int Play(int id)
    {
        var arrow = Arrow(id);
        Tap(id);
        int frames = 0;
        for (; arrow.State != SegmentState.Idle; frames++)
            _player.Step();
        return frames;
    }

    /// <summary>Taps free arrows in quick succession until none is left, and waits for the last to go.</summary>
    public void PlayAll()
    {
        while (Context.RemainingSegments.Count > 0)
        {
            Tap(BoardPlay.FindArrow(true));
            _player.Step(3);
        }
        _player.Until(static () => World.LevelSegments.Segments.Count == 0, "all arrows have left", 3);
    }

    public void Release()
    {
        World.GridBoard.Release();
        Await(World.LevelSegments.ReleaseAsync(300));
        LevelContext.Release();
    }

    LevelContext Show(LevelConfig level, bool playEnter)
    {
        var context = LevelContext.Create(level, "", new PlayOptions());
        World.GridBoard.Initialize();
        Await(World.LevelSegments.InitializeAsync(300));
        World.LevelCamera.levCamera.Background = ThemeManager.Instance.GetBackgroundColor();
        World.LevelCamera.FocusView(playEnter, null);
        World.LevelSegments.Display(playEnter, () => HasEntered = true);
        World.GridBoard.ShowAllDots(true);
        context.SegmentClickable = true;
        return context;
    }

    T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    void Await(Task task) => _player.Until(() => task.IsCompleted, "the level is built");
}
