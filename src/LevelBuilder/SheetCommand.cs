namespace LevelBuilder;

/// <summary>Draws level files into one SVG picture.</summary>
static class SheetCommand
{
    public static int Run(Arguments arguments)
    {
        var target = arguments.Value(0, "The SVG file");
        arguments.Value(1, "A level file or folder");
        var boards = LevelPaths.Find(arguments.Values.Skip(1))
            .Select(file => (File: file, LevelStore.Read(file).Level))
            .Where(board => board.Level is not null)
            .Select(board => (board.Level!, $"{Path.GetFileNameWithoutExtension(board.File)}, {board.Level!.difficulty}"))
            .ToList();
        LevelStore.WriteText(target, SvgSheet.Draw(boards, arguments.Number("columns", 8)));
        Console.WriteLine($"{boards.Count} boards in {target}");
        return 0;
    }
}
