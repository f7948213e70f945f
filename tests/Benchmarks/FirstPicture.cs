using System.Diagnostics;
using System.Globalization;
using Desktop;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>How long the game takes from the start of its process to its first picture, without a window.</summary>
static class FirstPicture
{
    const int Starts = 5;

    /// <summary>What the measured process does.</summary>
    public static int Show()
    {
        var folder = Directory.CreateTempSubdirectory("first-picture-").FullName;
        using (var surface = Frames.Open())
        {
            SdkStorage.Begin(folder);
            using var host = new OffscreenHost(GameStart.Settings(LaunchOptions.Parse([]), folder), GameStart.Run, 60, surface);
            while (host.Painted == 0)
                host.Step();
            using var process = Process.GetCurrentProcess();
            Console.WriteLine((DateTime.Now - process.StartTime).TotalMilliseconds.ToString("F0", CultureInfo.InvariantCulture));
        }
        Directory.Delete(folder, true);
        return 0;
    }

    /// <summary>Milliseconds of several starts.</summary>
    public static double[] Measure() => [.. Enumerable.Range(0, Starts).Select(_ => MeasureOnce())];

    static double MeasureOnce()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, "first-picture") { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        var lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        return lines.Select(line => double.TryParse(line, CultureInfo.InvariantCulture, out double time) ? time : double.NaN).FirstOrDefault(double.IsFinite, double.NaN);
    }
}
