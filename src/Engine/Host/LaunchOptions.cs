namespace Engine;

/// <summary>What the player or a developer asks for on the command line.</summary>
/// <param name="UserFolder">Where the player's files lie instead of the system's own place.</param>
/// <param name="Loose">Reads assets as they were authored, also in a Release build.</param>
/// <param name="Log">Prints every line of the log, not only errors.</param>
/// <param name="Rest">What the engine does not know: the game's own arguments.</param>
public sealed record LaunchOptions(ScreenSpec Screen, string? UserFolder, bool Loose, bool Log, IReadOnlyList<string> Rest)
{
    public const string Usage = """
        --screen 1080x2340@440   another phone: width x height in pixels @ dpi
        --tablet                 a tablet's screen
        --user FOLDER            keeps the player's files there
        --loose                  reads assets as authored instead of packed
        --log                    prints the whole log, not only errors
        """;

    static readonly ScreenSpec _tablet = new(1536, 2048, 264);

    /// <exception cref="FormatException">An option lacks its value or has a wrong one.</exception>
    public static LaunchOptions Parse(IReadOnlyList<string> arguments)
    {
        var options = new LaunchOptions(new ScreenSpec(), null, false, false, []);
        List<string> rest = [];
        for (int i = 0; i < arguments.Count; i++)
        {
            switch (arguments[i])
            {
                case "--screen":
                    options = options with { Screen = ScreenSpec.Parse(Value(arguments, ref i)) };
                    break;
                case "--tablet":
                    options = options with { Screen = _tablet };
                    break;
                case "--user":
                    options = options with { UserFolder = Path.GetFullPath(Value(arguments, ref i)) };
                    break;
                case "--loose":
                    options = options with { Loose = true };
                    break;
                case "--log":
                    options = options with { Log = true };
                    break;
                default:
                    rest.Add(arguments[i]);
                    break;
            }
        }
        return options with { Rest = rest };
    }

    static string Value(IReadOnlyList<string> arguments, ref int i) =>
        ++i < arguments.Count && arguments[i] != "" ? arguments[i] : throw new FormatException($"{arguments[i - 1]} lacks its value");
}
