using Engine;

namespace Desktop;

/// <summary>Tells the player in a box of the desktop's own why there is no game, or no longer.</summary>
static class FailureBox
{
    public const string Title = "Arrows";

    /// <summary>From now on also a fault that nobody catches has its box. Called again, the box comes after what others do about the fault.</summary>
    public static void Watch()
    {
        AppDomain.CurrentDomain.UnhandledException -= Tell;
        AppDomain.CurrentDomain.UnhandledException += Tell;
    }

    /// <summary>Comes back when the player has closed it. Without a display nothing happens.</summary>
    public static void Show(string message)
    {
        if (OperatingSystem.IsWindows())
        {
            WindowsSystem.ShowBox(message, true);
            return;
        }
        try
        {
            WindowHost.ShowFailure(Title, message);
        }
        catch (DllNotFoundException)
        {
            // What could show it is itself what is missing; .NET prints the fault.
        }
    }

    /// <summary>Whether the program's own files are the cause.</summary>
    public static bool IsLack(Exception fault) =>
        fault.GetBaseException() is DllNotFoundException or EntryPointNotFoundException or BadImageFormatException or FileNotFoundException;

    /// <summary>Of what .NET says about a library only the first sentence is for players.</summary>
    public static string Explain(Exception fault) => IsLack(fault)
        ? $"A file of the game is missing or damaged.\nPlease install it again.\n\n{fault.GetBaseException().Message.Split(". ")[0]}"
        : $"The game ends because of a fault in it.\n\n{fault.GetBaseException().Message}";

    static void Tell(object sender, UnhandledExceptionEventArgs crash) => Show(Explain((Exception)crash.ExceptionObject));
}
