using System.Diagnostics;
using System.Globalization;
using Desktop;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>How long the program takes to start, just-in-time compilation included. Its window lies in memory.</summary>
static class ColdStart
{
    const int Starts = 5;

    /// <param name="Picture">From the start of the process to the first picture.</param>
    /// <param name="Root">From the boot to the game's root template.</param>
    /// <param name="Play">From the start of the process until the first level begins its entry.</param>
    public readonly record struct Times(double Picture, double Root, double Play);

    /// <summary>What the measured process does.</summary>
    public static int Run()
    {
        var folder = Directory.CreateTempSubdirectory("cold-start-").FullName;
        SdkStorage.Begin(folder);
        WindowHost.Run("Arrows", GameStart.Settings(LaunchOptions.Parse([]), folder), static stage =>
        {
            long boot = Stopwatch.GetTimestamp();
            GameStart.Run(stage);
            new Node("watch").Add<Watch>().Boot = boot;
        });
        Directory.Delete(folder, true);
        return 0;
    }

    /// <summary>Milliseconds of several starts.</summary>
    public static Times[] Measure() => [.. Enumerable.Range(0, Starts).Select(static _ => MeasureOnce())];

    static Times MeasureOnce()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, "start") { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        process.BeginErrorReadLine();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        double[] times = [.. output.Split('\n').Where(static line => double.TryParse(line, CultureInfo.InvariantCulture, out _))
            .Select(static line => double.Parse(line, CultureInfo.InvariantCulture))];
        return times is [var picture, var root, var play]
            ? new(picture, root, play)
            : throw new InvalidOperationException($"The game did not start and ended with {process.ExitCode}: {output}");
    }

    sealed class Watch : Component
    {
        double _picture, _root;

        public long Boot { get; set; }

        static double SinceStart
        {
            get
            {
                using var process = Process.GetCurrentProcess();
                return (DateTime.Now - process.StartTime).TotalMilliseconds;
            }
        }

        protected override void OnUpdate()
        {
            // The second frame begins when the first picture has been shown.
            if (Clock.Frame == 2)
                _picture = SinceStart;
            if (_root == 0 && Scene.FindComponent<QXGame.Root>() is not null)
                _root = Stopwatch.GetElapsedTime(Boot).TotalMilliseconds;
            if (TQ.App.UI?.GetUI<QXGame.InGameView>() is null)
                return;
            Print(_picture);
            Print(_root);
            Print(SinceStart);
            Host.Quit();
            Enabled = false;
        }

        static void Print(double time) => Console.WriteLine(time.ToString("F0", CultureInfo.InvariantCulture));
    }
}
