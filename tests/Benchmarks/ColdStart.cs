using System.Diagnostics;
using System.Globalization;
using Desktop;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>
/// How long the game takes to start, against a bare program that only opens SDL and Skia and paints one picture. Both run as players
/// get them, compiled ahead, in turns. Without a display their windows lie in memory.
/// </summary>
static class ColdStart
{
    /// <summary>Arguments of the measured processes.</summary>
    public const string Game = "start-game", Bare = "start-bare";

    const int Starts = 9;

    /// <summary>How many times as long as the bare program the game may take until its first level.</summary>
    const double MostTimesBare = 3.5;

    public static int Run()
    {
        string program = Publish();
        List<double[]> games = [], bares = [];
        for (int i = 0; i < Starts; i++)
        {
            bares.Add(Measure(program, Bare));
            games.Add(Measure(program, Game));
        }
        Console.WriteLine($"{Starts} starts; milliseconds\n");
        Frames.PrintHead();
        Frames.Print("bare program: process start to its picture", [.. bares.Select(static times => times[0])], 0);
        Frames.Print("process start to first picture", [.. games.Select(static times => times[0])], 1000);
        Frames.Print("boot to root template", [.. games.Select(static times => times[1])], 500);
        Frames.Print("process start to the first level, its entry aside", [.. games.Select(static times => times[2])], 2000);
        Frames.Print("the same, times the bare program", [.. games.Zip(bares, static (game, bare) => game[2] / bare[0])], MostTimesBare);
        return 0;
    }

    public static int RunGame()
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

    public static double SinceStart
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return (DateTime.Now - process.StartTime).TotalMilliseconds;
        }
    }

    /// <summary>Puts the game's folder as players get it together, and this program into it.</summary>
    public static string Publish()
    {
        string project = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "..", "..", ".."));
        string folder = Path.Combine(project, "bin", "start");
        foreach (string part in new[] { Path.Combine(project, "..", "..", "src", "Desktop"), project })
        {
            using var publish = Process.Start("dotnet", ["publish", part, "-c", "Release", "--self-contained", "-p:PublishReadyToRun=true", "-o", folder, "-v", "quiet"]);
            publish.WaitForExit();
            if (publish.ExitCode != 0)
                throw new InvalidOperationException($"{part} can't be published");
        }
        return Path.Combine(folder, "Benchmarks");
    }

    /// <summary>The numbers that the program writes.</summary>
    static double[] Measure(string program, string what)
    {
        var start = new ProcessStartInfo(program, what) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Environment.GetEnvironmentVariable("DISPLAY") is null)
            start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        process.BeginErrorReadLine();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        double[] times = [.. output.Split('\n').Where(static line => double.TryParse(line, CultureInfo.InvariantCulture, out _))
            .Select(static line => double.Parse(line, CultureInfo.InvariantCulture))];
        return times.Length > 0 ? times : throw new InvalidOperationException($"{what} ended with {process.ExitCode}: {output}");
    }

    public static void Print(double time) => Console.WriteLine(time.ToString("F0", CultureInfo.InvariantCulture));

    sealed class Watch : Component
    {
        double _picture, _root;

        public long Boot { get; set; }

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
    }
}
