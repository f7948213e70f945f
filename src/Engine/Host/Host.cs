namespace Engine;

/// <summary>What the program asks of the system around it.</summary>
public static class Host
{
    /// <summary>Frames a second that the window aims at.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Set aside (true) or taken up again (false).</summary>
    public static event Action<bool>? Paused;

    public static event Action<bool>? Focused;

    /// <summary>The program is about to end; the last moment to save.</summary>
    public static event Action? Quitting;

    /// <summary>The system runs short of memory: drop what can be loaded again.</summary>
    public static event Action? LowMemory;

    /// <summary>Ends the program cleanly after the present frame.</summary>
    public static void Quit() => throw new NotImplementedException();

    /// <summary>Opens an address in the system's browser or mail program. Only http, https and mailto are let through.</summary>
    /// <returns>Whether the system took it.</returns>
    public static bool OpenUrl(string address) => throw new NotImplementedException();

    public static string Clipboard
    {
        get => throw new NotImplementedException();
        set => throw new NotImplementedException();
    }

    /// <summary>The program's arguments, without those the window has used.</summary>
    public static IReadOnlyList<string> Arguments => Stage.Current.Settings.Arguments ?? [];

    internal static void TellPaused(bool paused) => Paused?.Invoke(paused);

    internal static void TellFocused(bool focused) => Focused?.Invoke(focused);

    internal static void TellQuitting() => Quitting?.Invoke();

    internal static void TellLowMemory() => LowMemory?.Invoke();
}
