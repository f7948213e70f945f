using System.Diagnostics;
using Desktop;
using Engine;
using QXGame;

namespace Benchmarks;

/// <summary>Times the frame in which a tab of the workbench opens: for the first time, and the quickest of many later ones.</summary>
static class TabOpenings
{
    const int Times = 20;

    public static int Run()
    {
        using var surface = Frames.Open();
        var folder = Directory.CreateTempSubdirectory("workbench-");
        using (var host = new OffscreenHost(GameStart.Settings(LaunchOptions.Parse([]), folder.FullName), GameStart.Run, 60, surface))
        {
            while (LevelContext.Instance is not { CanPlay: true })
            {
                host.Step();
                Thread.Sleep(1);
            }
            Console.WriteLine("tab                rows     first     again");
            Console.WriteLine($"{"none yet",-15}{0,8}{Time(host, QxDebug.ShowPanel),7:F1} ms");
            for (var tab = QxDebugTab.None + 1; tab < QxDebugTab.Count; tab++)
            {
                double first = Open(host, tab), again = Enumerable.Range(0, Times).Min(_ => Open(host, tab));
                Console.WriteLine($"{tab,-15}{Scene.Find("Workbench")!.GetAll<ConsoleRow>().Count,8}{first,7:F1} ms{again,7:F1} ms");
            }
        }
        folder.Delete(true);
        return 0;
    }

    static double Open(OffscreenHost host, QxDebugTab tab) => Time(host, () => QxDebug.Container.SwitchTab(tab, true));

    static double Time(OffscreenHost host, Action open)
    {
        var watch = Stopwatch.StartNew();
        open();
        host.Step();
        return watch.Elapsed.TotalMilliseconds;
    }
}
