using System.Diagnostics;
using Desktop;
using Engine;
using QXGame;
using TQ;

namespace Benchmarks;

/// <summary>Times each frame from the tap that wins a level until the next level may be played, at the pace of a real screen.</summary>
static class NextLevelFrames
{
    const int Wins = 30;
    const double FrameSeconds = 1.0 / 60;

    static LevelContext Context => LevelContext.Instance!;

    public static int Run()
    {
        using var surface = Frames.Open();
        var folder = Directory.CreateTempSubdirectory("next-level-");
        using (var host = new OffscreenHost(GameStart.Settings(LaunchOptions.Parse([]), folder.FullName), GameStart.Run, 60, surface))
        {
            Console.WriteLine($"540 x 960, {(surface.Graphics is null ? "drawn by the processor" : "OpenGL")}\n");
            Console.WriteLine("level won   next playable after   median frame   slowest frame");
            List<double> all = [];
            for (int level = 0; level <= Wins; level++)
            {
                var times = Play(host, level);
                if (level > 0)
                    Console.WriteLine($"{level,9}{times.Count * FrameSeconds,20:F2} s{times.Order().ElementAt(times.Count / 2),12:F1} ms{times.Max(),13:F1} ms");
                all.AddRange(level > 0 ? times : []);
                Clear(host);
            }
            Console.WriteLine($"\nslowest of {all.Count:N0} frames: {all.Max():F1} ms; over 33 ms: {all.Count(static time => time > 33)}");
        }
        folder.Delete(true);
        return 0;
    }

    /// <returns>The milliseconds of all frames until this level may be played.</returns>
    static List<double> Play(OffscreenHost host, int index)
    {
        List<double> times = [];
        while (LevelContext.Instance is not { CanPlay: true } context || context.LevelIndex != index || LevelWorld.Instance.IsLevelSwitching)
        {
            times.Add(Step(host));
            // Its question stands between two levels until somebody answers.
            App.UI.GetUI<RateUIView>()?.ClosePanel();
        }
        return times;
    }

    static void Clear(OffscreenHost host)
    {
        while (Context.RemainingSegments.Count > 0)
        {
            var head = Context.GetSegmentConfig(Context.RemainingSegments.First(Context.IsSegmentRemovable))!.points[0];
            var place = LevelWorld.Instance.LevelCamera.levCamera.WorldToScreen(Context.GetPointPosition(head));
            host.PointerDown(0, place);
            Step(host);
            host.PointerUp(0, place);
            Step(host);
        }
    }

    static double Step(OffscreenHost host)
    {
        var watch = Stopwatch.StartNew();
        host.Step();
        double took = watch.Elapsed.TotalSeconds;
        Thread.Sleep(TimeSpan.FromSeconds(Math.Max(FrameSeconds - took, 0)));
        return took * 1000;
    }
}
