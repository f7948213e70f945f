using System.Diagnostics;
using System.Numerics;
using Desktop;
using Engine;
using Levels;
using QXGame;
using TQ;

namespace Benchmarks;

/// <summary>Times whole frames of real levels offscreen at 540 x 960 and prints one table.</summary>
static class LevelFrames
{
    const int Moving = 20, Warm = 180, Count = 600;

    static readonly LevelConfig _largest = Wind(64, 128, 4);

    static Vector2 Middle => new(Screen.Width / 2f, Screen.Height / 2f);

    public static int Run()
    {
        using var surface = Frames.Open();
        Console.WriteLine($"540 x 960, {(surface.Graphics is null ? "drawn by the processor" : "OpenGL")}; milliseconds a frame\n");
        Frames.PrintHead();
        Play(surface);
        foreach (int id in (int[])[60, 300, 500])
            Enter(surface, new Level(id), 16);
        Enter(surface, new Level(_largest), 100);
        Ready(surface, new Level(500));
        Ripple(surface);
        Build(surface);
        FadeIn(surface);
        Rest(surface);
        return 0;
    }

    static void Ripple(OffscreenSurface surface)
    {
        var saved = new PlayData { Lives = 3, RemainingSegments = [_largest.initialSegments[0].CalcSegmentId()] };
        using var host = Open(surface, _largest, false, saved);
        LevelWorld.Instance.GridBoard.PlayNormalLevelEnding();
        var times = new double[60];
        for (int i = 0; i < times.Length; i++)
            times[i] = Frames.Time(host.Step);
        Frames.Print("ending: 8,192 dots ripple", times, 16);
    }

    /// <summary>A whole screen that fades as one picture.</summary>
    static void FadeIn(OffscreenSurface surface)
    {
        using var host = Begin(surface);
        App.ChangeProcedure<QXHome>(true);
        Until(host, static () => App.UI.GetTopUI() is MainPageView);
        var times = new double[30];
        for (int i = 0; i < times.Length; i++)
            times[i] = Frames.Time(host.Step);
        Frames.Print("the home page fades in", times, 16);
    }

    static void Build(OffscreenSurface surface)
    {
        using var host = Open(surface, _largest, false);
        var segments = LevelWorld.Instance.LevelSegments;
        double[] times = new double[9], warmUp = new double[9];
        for (int i = 0; i < times.Length; i++)
        {
            segments.ReleaseAsync(int.MaxValue).Forget();
            times[i] = Frames.Time(() => segments.InitializeAsync(int.MaxValue).Forget());
            warmUp[i] = Frames.Time(() => segments.WarmupLineAsync(100, int.MaxValue).Forget());
        }
        Frames.Print("build: 512 arrows from the pool", times, 16);
        Frames.Print("warm-up: 100 arrows", warmUp, 16);
    }

    /// <summary>Taps so that always some arrows move, while a finger drags the board about.</summary>
    static void Play(OffscreenSurface surface)
    {
        using var host = Open(surface, _largest, false);
        var context = LevelContext.Instance!;
        var arrows = LevelWorld.Instance.LevelSegments.Segments;
        host.PointerDown(0, Middle);
        List<double> times = [];
        for (int i = -Warm; i < Count; i++)
        {
            host.PointerMove(0, Middle + new Vector2(MathF.Sin(i * 0.05f), MathF.Sin(i * 0.03f)) * 200);
            if (i % 3 == 0 && arrows.Values.Count(static arrow => arrow.State != SegmentState.Idle) < Moving)
                GameEvent.SegmenClick.Raise(context.RemainingSegments.First(context.IsSegmentRemovable));
            double time = Frames.Time(host.Step);
            if (i >= 0)
                times.Add(time);
        }
        Frames.Print("play: 8,192 cells, 512 arrows, 20 always leave, camera pans", [.. times], 8);
    }

    /// <summary>All frames from the one that first shows the board until the player may tap.</summary>
    static void Enter(OffscreenSurface surface, Level level, double limit)
    {
        using var host = Begin(surface);
        List<double> times = [];
        bool isShown = false;
        GameEvent.LevelStarted.Add(_ => isShown = true);
        Ask(level, true);
        Until(host, () => isShown);
        while (LevelWorld.Instance.IsLevelSwitching)
            times.Add(Frames.Time(host.Step));
        var config = LevelContext.Instance!.LevelConfig;
        Frames.Print($"entry: {config.gridWidth * config.gridHeight:N0} cells, {config.initialSegments.Count} arrows grow, camera zooms", [.. times], limit);
    }

    /// <summary>From the request until taps count, at the pace of a real screen.</summary>
    static void Ready(OffscreenSurface surface, Level level)
    {
        using var host = Begin(surface);
        var times = new double[9];
        for (int i = 0; i < times.Length; i++)
        {
            var watch = Stopwatch.StartNew();
            Ask(level, false);
            for (host.Step(); LevelWorld.Instance.IsLevelSwitching; host.Step())
                Thread.Sleep(16);
            times[i] = watch.Elapsed.TotalMilliseconds;
        }
        Frames.Print("ready: from the request of the last level to its first tap", times, 400);
    }

    static void Rest(OffscreenSurface surface)
    {
        using var host = Open(surface, _largest, false);
        for (int i = 0; i < 60; i++)
            host.Step();
        int painted = host.Painted;
        for (int i = 0; i < 180; i++)
            host.Step();
        Console.WriteLine($"{"a level at rest: frames drawn in 180",-62}{host.Painted - painted,8}{"",8}{0,8}");
    }

    /// <summary>The game with a level that may be played.</summary>
    static OffscreenHost Open(OffscreenSurface surface, LevelConfig level, bool playEnter, PlayData? saved = null)
    {
        var host = Begin(surface);
        Ask(new Level(level), playEnter, saved);
        Until(host, static () => !LevelWorld.Instance.IsLevelSwitching);
        return host;
    }

    /// <summary>The game without the level that it opens with.</summary>
    static OffscreenHost Begin(OffscreenSurface surface)
    {
        var folder = Directory.CreateTempSubdirectory("level-frames-").FullName;
        var host = new OffscreenHost(GameStart.Settings(LaunchOptions.Parse([]), folder), GameStart.Run, 60, surface);
        Until(host, static () => LevelWorld.HasInstance && LevelWorld.Instance.CurrentLevel is not null);
        LevelWorld.Instance.DestroyWorld();
        Until(host, static () => !LevelWorld.Instance.IsLevelSwitching);
        return host;
    }

    static void Ask(Level level, bool playEnter, PlayData? saved = null) =>
        LevelWorld.Instance.PlayLevel(level, saved, new PlayOptions { PlayEnter = playEnter, IsContinue = saved is not null });

    static void Until(OffscreenHost host, Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            host.Step();
            if (watch.Elapsed.TotalSeconds > 20)
                throw new TimeoutException("The level did not open");
        }
    }

    /// <summary>A board full of arrows that each wind through a square of cells and leave to the left.</summary>
    static LevelConfig Wind(int columns, int rows, int tile)
    {
        var level = new LevelConfig { levelId = 1, gridWidth = columns, gridHeight = rows };
        for (int y = 0; y < rows; y += tile)
        {
            for (int x = 0; x < columns; x += tile)
            {
                List<GridPoint> points = [];
                for (int row = 0; row < tile; row++)
                {
                    int near = row % 2 == 0 ? 0 : tile - 1;
                    points.Add(new GridPoint(x + near, y + row));
                    points.Add(new GridPoint(x + tile - 1 - near, y + row));
                }
                points.Reverse();
                level.initialSegments.Add(new SegmentConfig(points) { colorDisplayIndex = (x + 3 * y) / tile % 8 + 1 });
            }
        }
        return level;
    }
}
