using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using Authoring;
using Levels;

namespace LevelBuilder;

/// <summary>Makes the shipped levels and their sequences. Levels made by hand and sound sequences stay as they are.</summary>
static class SeriesCommand
{
    const string NoneFound = "without a layout that passes";

    public static int Run(Arguments arguments)
    {
        string assets = arguments.AssetsFolder();
        var wanted = LevelSeries.Levels.Where(level => level.Plan is not null && level.Path.Contains(arguments.Option("only", ""))).ToList();
        var clock = Stopwatch.StartNew();
        var plans = wanted.AsParallel().AsOrdered().Select(level => level.Plan!()).ToList();
        var levels = MakeAll(plans);
        RemakeCopies(plans, levels);

        var outcomes = wanted.Select((level, i) => Save(Path.Combine(assets, level.Path), levels[i], plans[i])).CountBy(outcome => outcome).ToDictionary();
        foreach (var order in LevelSeries.Orders.Where(order => LevelStore.ReadOrder(assets, order).Sequence is null))
            LevelStore.WriteText(Path.Combine(assets, order.Path), JsonSerializer.Serialize(order.Sequence, LevelJson.Shared.SequenceJson) + "\n");

        var summary = outcomes.Select(outcome => $"{outcome.Value} {outcome.Key}");
        Console.WriteLine($"{wanted.Count} levels in {clock.Elapsed.TotalSeconds:F0} s: {string.Join(", ", summary)}");
        return outcomes.ContainsKey(NoneFound) ? 1 : 0;
    }

    static string Save(string path, LevelConfig? made, LevelPlan plan)
    {
        if (made is null)
        {
            Console.Error.WriteLine($"{path}: no layout passes; the file stays as it is");
            return NoneFound;
        }
        if (IsBetterOnDisk(path, made, plan))
            return "kept because they are better";
        return LevelStore.Write(path, made) ? "written" : "unchanged";
    }

    /// <summary>The largest boards first, so that no core is left alone with one at the end.</summary>
    static LevelConfig?[] MakeAll(List<LevelPlan> plans)
    {
        var levels = new LevelConfig?[plans.Count];
        var order = Enumerable.Range(0, plans.Count).OrderByDescending(i => plans[i].Board.validatedPts.Count);
        int done = 0;
        Parallel.ForEach(Partitioner.Create(order, EnumerablePartitionerOptions.NoBuffering), i =>
        {
            levels[i] = LevelMaker.Make(plans[i]);
            Progress.Show(Interlocked.Increment(ref done), plans.Count, "levels");
        });
        return levels;
    }

    /// <summary>Of levels with the same arrows the first stays, and the others are made again.</summary>
    static void RemakeCopies(List<LevelPlan> plans, LevelConfig?[] levels)
    {
        var seen = new HashSet<string>();
        for (int i = 0; i < levels.Length; i++)
        {
            if (levels[i] is { } level && !seen.Add(LevelGate.Fingerprint(level)))
            {
                levels[i] = LevelMaker.Make(plans[i], other => seen.Contains(LevelGate.Fingerprint(other)));
                if (levels[i] is { } remade)
                    seen.Add(LevelGate.Fingerprint(remade));
            }
        }
    }

    static bool IsBetterOnDisk(string path, LevelConfig made, LevelPlan plan) =>
        LevelStore.Read(path).Level is { } old
        && LevelGate.FindFault(old, plan) is null
        && LevelMaker.Rate(old, plan) < LevelMaker.Rate(made, plan);
}
