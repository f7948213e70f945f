using System.Diagnostics;
using System.Globalization;
using Desktop;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>How long the program takes to start, just-in-time compilation included. Its window lies in memory.</summary>
static class ColdStart
{
    /// <summary>Argument of the measured process.</summary>
    public const string Once = "start-once";

    const int Starts = 5;

    /// <param name="Picture">From the start of the process to the first picture.</param>
    /// <param name="Root">From the boot to the game's root template.</param>
    /// <param name="Play">From the start of the process until the first level begins its entry.</param>
    readonly record struct Times(double Picture, double Root, double Play);

    public static int Run()
    {
        Times[] starts = [.. Enumerable.Range(0, Starts).Select(static _ => MeasureOnce())];
        Console.WriteLine($"{Starts} starts; milliseconds\n");
        Frames.PrintHead();
        Frames.Print("process start to first picture", [.. starts.Select(static start => start.Picture)], 1000);
        Frames.Print("boot to root template", [.. starts.Select(static start => start.Root)], 500);
        Frames.Print("process start to the first level, its entry aside", [.. starts.Select(static start => start.Play)], 2000);
        return 0;
    }

    /// <summary>What the measured process does.</summary>
    public static int RunOnce()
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

    static Times MeasureOnce()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, Once) { RedirectStandardOutput = true, RedirectStandardError = true };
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
