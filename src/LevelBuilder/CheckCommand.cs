using System.Globalization;
using Authoring;
using Levels;

namespace LevelBuilder;

/// <summary>Checks every level and sequence in the assets, and prints how the main line develops.</summary>
static class CheckCommand
{
    const int Row = 50;

    public static int Run(Arguments arguments)
    {
        string assets = arguments.AssetsFolder();
        int done = 0;
        var levels = FindLevels(assets);
        var results = levels.AsParallel().AsOrdered().Select(entry =>
        {
            var result = Check(assets, entry);
            Progress.Show(Interlocked.Increment(ref done), levels.Count, "levels");
            return result;
        }).ToList();

        var faults = results.Where(result => result.Fault is not null).Select(result => $"{result.Entry.Path}: {result.Fault}").ToList();
        faults.AddRange(results.Where(result => result.Level is not null)
            .GroupBy(result => LevelGate.Fingerprint(result.Level!)).Where(group => group.Count() > 1)
            .Select(group => $"{string.Join(", ", group.Select(result => result.Entry.Path))}: have the same arrows"));
        faults.AddRange(LevelSeries.Orders.SelectMany(order => CheckOrder(assets, order)));

        PrintCurve(results);
        faults.ForEach(Console.Error.WriteLine);
        Console.WriteLine($"{results.Count} levels, {LevelSeries.Orders.Count} sequences, {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>The whole series, and after it the levels that somebody has put beside it.</summary>
    static List<SeriesLevel> FindLevels(string assets)
    {
        assets = Path.GetFullPath(assets);
        var known = LevelSeries.Levels.Select(level => Path.GetFullPath(level.Path, assets)).ToHashSet();
        var folders = known.Select(Path.GetDirectoryName).OfType<string>().Distinct().Where(Directory.Exists);
        var added = LevelPaths.Find(folders).Where(file => !known.Contains(file));
        return [.. LevelSeries.Levels, .. added.Select(file => new SeriesLevel(Path.GetRelativePath(assets, file), null))];
    }

    static CheckedLevel Check(string assets, SeriesLevel entry)
    {
        var (level, fault) = LevelStore.Read(Path.Combine(assets, entry.Path));
        if (level is null)
            return new CheckedLevel(entry, null, fault, 1);
        if (entry.Plan is null)
        {
            bool isMisnamed = entry.Path.Contains("level_") && !entry.Path.EndsWith($"level_{level.levelId}.json");
            return new CheckedLevel(entry, level, isMisnamed ? $"holds level {level.levelId}" : LevelGate.FindFault(level), 1);
        }

        var plan = entry.Plan();
        return new CheckedLevel(entry, level, LevelGate.FindFault(level, plan), LevelGate.CoverageOf(level, plan));
    }

    static IEnumerable<string> CheckOrder(string assets, SeriesOrder order)
    {
        var (sequence, fault) = LevelStore.ReadOrder(assets, order);
        return sequence is null
            ? [$"{order.Path}: {fault}"]
            : sequence.levelIds!.Select(id => order.LevelPath.Replace("{id}", $"{id}"))
                .Where(level => !File.Exists(Path.Combine(assets, level))).Select(level => $"{order.Path}: there is no {level}");
    }

    static void PrintCurve(List<CheckedLevel> results)
    {
        Console.WriteLine("levels    boards          arrows   free at start   mean depth   most   coverage");
        var main = results.Where(result => result.Level is not null && result.Entry.Path.Contains("/level_"));
        foreach (var row in main.GroupBy(result => (result.Level!.levelId - 1) / Row))
        {
            var levels = row.Select(result => result.Level!).ToList();
            var analyses = levels.ConvertAll(level => LevelAnalyzer.Measure(level));
            var (smallest, largest) = (levels.MinBy(Area)!, levels.MaxBy(Area)!);
            string boards = $"{smallest.gridWidth}x{smallest.gridHeight}..{largest.gridWidth}x{largest.gridHeight}";
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{row.Key * Row + 1,3}-{row.Key * Row + Row,-5} {boards,-14} {analyses.Average(a => a.SegCount),7:F0} {analyses.Average(a => a.DepthDistribution.GetValueOrDefault(0)),15:F1} {analyses.Average(a => a.AvgDepth),12:F1} {analyses.Max(a => a.MaxDepth),6} {row.Average(result => result.Coverage),10:P1}"));
        }
    }

    static int Area(LevelConfig level) => level.gridWidth * level.gridHeight;

    sealed record CheckedLevel(SeriesLevel Entry, LevelConfig? Level, string? Fault, float Coverage);
}
