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

    static readonly LevelConfig largest = Wind(64, 128, 4);

    public static int Run()
    {
        using var surface = Frames.Open();
        Console.WriteLine($"540 x 960, {(surface.Graphics is null ? "drawn by the processor" : "OpenGL")}; milliseconds a frame\n");
        Console.WriteLine($"{"",-62}{"median",8}{"95 %",8}{"limit",8}");
        Play(surface);
        foreach (var address in (string[])["level_60", "level_300", "level_500"])
            Enter(surface, address, 16);
        Enter(surface, "", 100);
        Ripple(surface);
        Build(surface);
        Rest(surface);
        return 0;
    }

    static void Ripple(OffscreenSurface surface)
    {
        using var host = Open(surface, "", false, 0);
        host.Step();
        LevelWorld.Instance.GridBoard.PlayNormalLevelEnding();
        var times = new double[60];
        for (int i = 0; i < times.Length; i++)
            times[i] = Frames.Time(host.Step);
        Frames.Print("ending: 8,192 dots ripple", times, 16);
    }

    static void Build(OffscreenSurface surface)
    {
        using var host = Open(surface, "", false);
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

    /// <summary>Taps so that always some arrows move, while the camera pans.</summary>
    static void Play(OffscreenSurface surface)
    {
        using var host = Open(surface, "", false);
        var context = LevelContext.Instance!;
        var arrows = LevelWorld.Instance.LevelSegments.Segments;
        var camera = LevelWorld.Instance.LevelCamera.levCamera.Node;
        var home = camera.Position;
        List<double> times = [];
        for (int i = -Warm; i < Count; i++)
        {
            camera.Position = home + new Vector3(MathF.Sin(i * 0.05f) * 8, MathF.Sin(i * 0.03f) * 8, 0);
            if (i % 3 == 0 && arrows.Values.Count(static arrow => arrow.State != SegmentState.Idle) < Moving)
                App.Event.DispatchEvent(GameEvent.SegmenClick, context.RemainingSegments.First(context.IsSegmentRemovable));
            double time = Frames.Time(host.Step);
            if (i >= 0)
                times.Add(time);
        }
        Frames.Print("play: 8,192 cells, 512 arrows, 20 always leave, camera pans", [.. times], 8);
    }

    static void Enter(OffscreenSurface surface, string address, double limit)
    {
        using var host = Open(surface, address, true);
        var level = LevelContext.Instance!.LevelConfig;
        var camera = LevelWorld.Instance.LevelCamera;
        float scale = camera.CurrentGridScale;
        var times = new double[60];
        for (int i = 0; i < times.Length; i++)
        {
            camera.CurrentGridScale = scale * (0.6f + 0.4f * i / times.Length);
            times[i] = Frames.Time(host.Step);
        }
        Frames.Print($"entry: {level.gridWidth * level.gridHeight:N0} cells, {level.initialSegments.Count} arrows grow, camera zooms", times, limit);
    }

    static void Rest(OffscreenSurface surface)
    {
        using var host = Open(surface, "", false);
        for (int i = 0; i < 60; i++)
            host.Step();
        int painted = host.Painted;
        for (int i = 0; i < 180; i++)
            host.Step();
        Console.WriteLine($"{"a level at rest: frames drawn in 180",-62}{host.Painted - painted,8}{"",8}{0,8}");
    }

    /// <param name="address">Of a shipped level; empty for the largest one that is allowed.</param>
    static OffscreenHost Open(OffscreenSurface surface, string address, bool playEnter, int arrows = int.MaxValue)
    {
        var folder = Directory.CreateTempSubdirectory("level-frames-").FullName;
        var host = new OffscreenHost(GameStart.Settings(LaunchOptions.Parse([]), folder), GameStart.Run, 60, surface);
        Until(host, static () => LevelWorld.HasInstance && LevelWorld.Instance.CurrentLevel is not null);
        LevelWorld.Instance.DestroyWorld();
        Until(host, static () => !LevelWorld.Instance.IsLevelSwitching);
        var level = largest;
        if (address.Length > 0)
        {
            var load = App.Res.LoadAssetAsync<LevelAsset>(address, address, QXGameConfig.Instance.gamePlayPackageSetting.packageName);
            Until(host, () => load.IsCompleted);
            level = load.Result!.levelConfig;
        }
        var world = LevelWorld.Instance;
        var context = LevelContext.Create(level, address, new PlayOptions());
        context.SetPlayData(3, [.. context.RemainingSegments.Take(arrows)], []);
        world.GridBoard.Initialize();
        var build = world.LevelSegments.InitializeAsync(300);
        Until(host, () => build.IsCompleted);
        world.LevelCamera.FocusView(false, null);
        world.LevelSegments.Display(playEnter, null);
        world.GridBoard.ShowAllDots(true);
        context.SegmentClickable = true;
        return host;
    }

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
