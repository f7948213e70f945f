using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>Times whole frames offscreen at 540 x 960, in software OpenGL where the machine has it, and prints one table.</summary>
static class Frames
{
    const int Moving = 20, Warm = 40, Count = 240;

    public static int Run()
    {
        using var surface = Open();
        Console.WriteLine($"540 x 960, {(surface.Graphics is null ? "drawn by the processor" : "OpenGL")}; milliseconds a frame\n");
        PrintHead();
        Pan(surface);
        LongPan(surface);
        Enter(surface, "entry: 135 arrows grow, 1,215 dots, camera zooms", 27, 45, 3, 16);
        Enter(surface, "entry: 512 arrows grow, 8,192 dots, camera zooms", 64, 128, 4, 100);
        Rest(surface);
        ScrollList(surface);
        return 0;
    }

    public static OffscreenSurface Open()
    {
        try
        {
            return OffscreenSurface.OpenGl(540, 960);
        }
        catch (HostException lack)
        {
            Console.WriteLine(lack.Message);
            return new OffscreenSurface(540, 960);
        }
    }

    /// <summary>Engine and bare loop take turns, so that a busy machine slows both alike.</summary>
    static void Pan(OffscreenSurface surface)
    {
        FrameBoard board = null!;
        using var host = Begin(surface, () => board = new FrameBoard(64, 128, 4));
        using var bare = new BareLoop(surface, board, Moving);
        var moving = board.Arrows.Take(Moving).ToArray();
        double[] engine = new double[Count], yardstick = new double[Count];
        long allocated = 0;
        for (int i = -Warm; i < Count; i++)
        {
            var place = new Vector2(MathF.Sin(i * 0.05f) * 8, MathF.Cos(i * 0.03f) * 8);
            float distance = (i + Warm) * 0.01f;
            long before = GC.GetAllocatedBytesForCurrentThread();
            double frame = Time(() =>
            {
                board.Camera.Node.Position = new Vector3(place, 0);
                foreach (var arrow in moving)
                    board.Move(arrow, distance);
                host.Step();
            });
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            double bareFrame = Time(() => bare.Paint(place, moving, distance));
            if (i < 0)
                continue;
            (engine[i], yardstick[i]) = (frame, bareFrame);
            allocated += bytes;
        }
        Print("8,192 dots, 512 arrows, 20 moving, camera pans", engine, 8);
        Print("the same in bare Skia", yardstick, 0);
        Console.WriteLine($"{"  times the bare loop",-62}{Median(engine) / Median(yardstick),8:F2}{"",8}{1.3,8:F1}");
        Console.WriteLine($"{"  bytes allocated a frame, this loop's own 200 included",-62}{allocated / Count,8}");
    }

    static void LongPan(OffscreenSurface surface)
    {
        FrameBoard board = null!;
        using var host = Begin(surface, () => board = new FrameBoard(64, 128, 4));
        board.Camera.Size = 24;
        var times = new double[Count];
        for (int i = -Warm; i < Count; i++)
        {
            double frame = Time(() =>
            {
                board.Camera.Node.Position = new Vector3(0, i * 0.35f - 35, 0);
                host.Step();
            });
            if (i >= 0)
                times[i] = frame;
        }
        Print("the same board zoomed in, pan from end to end", times, 8);
    }

    static void Enter(OffscreenSurface surface, string name, int columns, int rows, int tile, double limit)
    {
        FrameBoard board = null!;
        using var host = Begin(surface, () => board = new FrameBoard(columns, rows, tile));
        var times = new double[60];
        float size = board.Camera.Size;
        for (int i = -10; i < times.Length; i++)
        {
            float part = Math.Max(i, 0) / (float)times.Length;
            double frame = Time(() =>
            {
                board.Camera.Size = size * (0.6f + 0.4f * part);
                board.GrowDots(part);
                foreach (var arrow in board.Arrows)
                    FrameBoard.Grow(arrow, part);
                host.Step();
            });
            if (i >= 0)
                times[i] = frame;
        }
        Print(name, times, limit);
    }

    /// <summary>Scrolls so fast that every other frame brings a new row.</summary>
    static void ScrollList(OffscreenSurface surface)
    {
        Node list = null!;
        using var host = Begin(surface, () => list = OpenList(10_000));
        var scroll = list.Get<ScrollView>()!;
        var times = new double[Count];
        for (int i = -Warm; i < Count; i++)
        {
            double frame = Time(() =>
            {
                scroll.Velocity = new Vector2(0, 4000);
                host.Step();
            });
            if (i >= 0)
                times[i] = frame;
        }
        Print("a list of 10,000 items scrolls", times, 4);
        Console.WriteLine($"{"  nodes for its items, the template included",-62}{scroll.content.Node.Children.Count,8}");
    }

    static Node OpenList(int count)
    {
        Template.Register(typeof(Node).Assembly);
        var list = Template.Parse(
            """
            <Node name="root">
              <Rect/> <Canvas camera="@camera"/> <CanvasScaler/>
              <Node name="camera"> <Camera background="#30232A"/> </Node>
              <Node name="list">
                <Rect anchors="0 0 1 1"/> <EmptyImage/> <Mask/> <ScrollView content="@list/content"/> <ListView template="@list/content/row" spacing="8"/>
                <Node name="content">
                  <Rect anchors="0 1 1 1" pivot="0.5 1"/>
                  <Node name="row">
                    <Rect anchors="0 1 1 1" size="-96 120"/> <Image color="#42343B"/> <Button/>
                    <Node name="icon"> <Rect anchors="0 0.5" position="60 0" size="72"/> <Image color="#F4BB49"/> </Node>
                    <Node name="name"> <Rect anchors="0.2 0 0.7 1"/> <Text weight="Bold" align="Left"/> </Node>
                    <Node name="value"> <Rect anchors="0.7 0 0.95 1"/> <Text align="Right"/> </Node>
                  </Node>
                </Node>
              </Node>
            </Node>
            """,
            "list").Instantiate().Find<ListView>("list")!;
        list.Show = static (index, row) =>
        {
            row.Find<Text>("name")!.Value = $"Level {index + 1}";
            row.Find<Text>("value")!.Value = $"{index * 37 % 1000} points";
        };
        list.Count = count;
        return list.Node;
    }

    /// <summary>Steps a resting game at its real pace.</summary>
    static void Rest(OffscreenSurface surface)
    {
        using var host = Begin(surface, () => new FrameBoard(64, 128, 4));
        for (int i = 0; i < 60; i++)
            host.Step();
        int painted = host.Painted;
        using var process = Process.GetCurrentProcess();
        var (used, clock) = (process.TotalProcessorTime, Stopwatch.StartNew());
        for (int i = 0; i < 180; i++)
        {
            host.Step();
            Thread.Sleep(16);
        }
        process.Refresh();
        double part = (process.TotalProcessorTime - used) / clock.Elapsed;
        Console.WriteLine($"{"nothing changes: frames drawn in 180",-62}{host.Painted - painted,8}{"",8}{0,8}");
        Console.WriteLine($"{"nothing changes: part of one core",-62}{part,8:P1}{"",8}{0.03,8:P0}");
    }

    static OffscreenHost Begin(OffscreenSurface surface, Action build)
    {
        var folder = Path.Combine(Path.GetTempPath(), "frame-benchmarks");
        var settings = new StageSettings(new ScreenSpec(), new Folders(folder, folder, folder));
        var host = new OffscreenHost(settings, _ => build(), 60, surface);
        host.Step();
        return host;
    }

    public static double Time(Action frame)
    {
        long begin = Stopwatch.GetTimestamp();
        frame();
        return Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
    }

    public static void PrintHead() => Console.WriteLine($"{"",-62}{"median",8}{"95 %",8}{"limit",8}");

    public static void Print(string name, double[] times, double limit)
    {
        var sorted = times.Order().ToArray();
        Console.WriteLine($"{name,-62}{Median(times),8:F2}{sorted[(int)(sorted.Length * 0.95)],8:F2}{(limit > 0 ? limit.ToString("0.#") : ""),8}");
    }

    static double Median(double[] times) => times.Order().ElementAt(times.Length / 2);
}
