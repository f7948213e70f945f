using System.Diagnostics;
using System.Globalization;
using Desktop;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>How long the program takes from the start of its process to its first picture. Its window lies in memory.</summary>
static class FirstPicture
{
    const int Starts = 5;

    /// <summary>What the measured process does.</summary>
    public static int Show()
    {
        var folder = Directory.CreateTempSubdirectory("first-picture-").FullName;
        SdkStorage.Begin(folder);
        WindowHost.Run("Arrows", GameStart.Settings(LaunchOptions.Parse([]), folder), static stage =>
        {
            GameStart.Run(stage);
            new Node("watch").Add<Watch>();
        });
        Directory.Delete(folder, true);
        return 0;
    }

    /// <summary>Milliseconds of several starts.</summary>
    public static double[] Measure() => [.. Enumerable.Range(0, Starts).Select(_ => MeasureOnce())];

    static double MeasureOnce()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, "first-picture") { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        process.BeginErrorReadLine();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        foreach (var line in output.Split('\n'))
        {
            if (double.TryParse(line, CultureInfo.InvariantCulture, out double time))
                return time;
        }
        throw new InvalidOperationException($"The game showed no picture and ended with {process.ExitCode}: {output}");
    }

    /// <summary>The second frame begins when the first picture has been shown.</summary>
    sealed class Watch : Component
    {
        protected override void OnUpdate()
        {
            if (Clock.Frame < 2)
                return;
            using var process = Process.GetCurrentProcess();
            Console.WriteLine((DateTime.Now - process.StartTime).TotalMilliseconds.ToString("F0", CultureInfo.InvariantCulture));
            Host.Quit();
            Enabled = false;
        }
    }
}
