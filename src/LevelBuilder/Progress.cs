namespace LevelBuilder;

/// <summary>A line that counts up in place; in a log, a line at the start and for every tenth part.</summary>
static class Progress
{
    public static void Show(int done, int total, string what)
    {
        if (!Console.IsErrorRedirected)
            Console.Error.Write($"\r{done} of {total} {what}{(done == total ? "\n" : "")}");
        else if (done == 1 || done * 10 / total != (done - 1) * 10 / total)
            Console.Error.WriteLine($"{done} of {total} {what}");
    }

    /// <summary>Begins a new line after a count that stopped early.</summary>
    public static void End()
    {
        if (!Console.IsErrorRedirected)
            Console.Error.WriteLine();
    }
}
