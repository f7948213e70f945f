using Authoring;
using Levels;

namespace LevelBuilder;

/// <summary>Makes one level from a shape and a seed.</summary>
static class BoardCommand
{
    /// <summary>A board never has exactly the wanted size.</summary>
    const double LeastShare = 0.8;

    /// <summary>So far apart begin the searches of two seeds that they never meet.</summary>
    const int SeedGap = 10_000;

    public static int Run(Arguments arguments)
    {
        string shape = arguments.Value(0, "The shape");
        if (shape != BoardShapes.Rectangle && !BoardShapes.Names.Contains(shape))
            throw new UsageException($"There is no shape \"{shape}\". Known are {BoardShapes.Rectangle}, {string.Join(", ", BoardShapes.Names)}.");
        int seed = Arguments.ToNumber(arguments.Value(1, "The seed"));
        string file = arguments.Option("to", "level.json");
        if (File.Exists(file))
            throw new UsageException($"{file} exists already.");
        int id = Math.Max(1, arguments.Number("id", 1));
        int cells = Math.Clamp(arguments.Number("cells", 120), 16, 2000);

        var plan = LevelRecipe.PlanOfSize(1, cells, LevelDifficulty.Normal, unchecked(seed * SeedGap), shape);
        int room = plan.Board.validatedPts.Count;
        if (room < cells * LeastShare)
            throw new UsageException($"A board of the shape \"{shape}\" has no more than {room} cells.");

        var level = LevelMaker.Make(plan, null, static (tried, most) => Progress.Show(tried, most, "layouts"));
        Progress.End();
        if (level is null)
        {
            Console.Error.WriteLine("No layout passes on this board.");
            return 1;
        }
        level.levelId = id;
        LevelStore.Write(file, level);
        Console.WriteLine(AnalyseCommand.Report(level, LevelGate.FindFault(level)));
        return 0;
    }
}
