using Levels;

namespace LevelBuilder;

/// <summary>Draws level files into one SVG picture. Faulty ones are named and left out.</summary>
static class SheetCommand
{
    public static int Run(Arguments arguments)
    {
        string target = arguments.Value(0, "The SVG file");
        if (Path.GetExtension(target) != ".svg")
            throw new UsageException($"{target} is no SVG file.");
        arguments.Value(1, "A level file or folder");

        var boards = new List<(LevelConfig Level, string Caption)>();
        foreach (string file in LevelPaths.Find(arguments.Values.Skip(1)))
        {
            var (level, fault) = LevelStore.Read(file);
            if (level is null)
                Console.Error.WriteLine($"{file}: {fault}");
            else
                boards.Add((level, $"{Path.GetFileNameWithoutExtension(file)}, {level.difficulty}"));
        }
        if (boards.Count == 0)
            throw new UsageException("There are no levels to draw.");
        LevelStore.WriteText(target, SvgSheet.Draw(boards, arguments.Number("columns", 8)));
        Console.WriteLine($"{boards.Count} boards in {target}");
        return 0;
    }
}
