namespace Engine;

/// <summary>What the program asks of the system around it.</summary>
public static class Host
{
    static readonly Static<HostState> _state = new();

    static HostState State => _state.GetOrMake(() => new HostState());

    /// <summary>Frames a second that the window aims at.</summary>
    public static int FrameRate
    {
        get => State.FrameRate;
        set => State.FrameRate = Math.Clamp(value, 1, 1000);
    }

    /// <summary>Set aside (true) or taken up again (false).</summary>
    public static event Action<bool> Paused
    {
        add => State.Paused += value;
        remove => State.Paused -= value;
    }

    /// <summary>The game is about to end: its window has gone, and its last tasks are still to come.</summary>
    public static event Action Quitting
    {
        add => State.Quitting += value;
        remove => State.Quitting -= value;
    }

    /// <summary>The system runs short of memory: drop what can be loaded again.</summary>
    public static event Action LowMemory
    {
        add => State.LowMemory += value;
        remove => State.LowMemory -= value;
    }

    /// <summary>Ends the program cleanly after the present frame.</summary>
    public static void Quit() => State.QuitAsked = true;

    /// <summary>Ends the game like <see cref="Quit"/>, and begins it anew in a new window.</summary>
    public static void Restart() => State.QuitAsked = State.RestartAsked = true;

    /// <summary>Opens an address in the system's browser or mail program. Only http, https and mailto are let through.</summary>
    /// <returns>Whether the system took it.</returns>
    public static Task<bool> OpenUrl(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto")
            return State.System.Open(uri.AbsoluteUri);
        EngineLog.Warning($"Not opened, as it is no http, https or mailto address: {address}");
        return Task.FromResult(false);
    }

    /// <summary>Shows a folder in the system's file manager.</summary>
    /// <returns>Whether the system took it.</returns>
    public static async Task<bool> OpenFolder(string folder) =>
        Directory.Exists(folder) && await State.System.Open(new Uri(Path.GetFullPath(folder)).AbsoluteUri);

    /// <summary>The clipboard's text, "" when it holds none.</summary>
    public static string Clipboard
    {
        get => State.System.Clipboard;
        set => State.System.Clipboard = value;
    }

    /// <summary>The program's arguments, without those the host has used.</summary>
    public static IReadOnlyList<string> Arguments => Stage.Current.Settings.Arguments ?? [];

    internal static ISystem System
    {
        get => State.System;
        set => State.System = value;
    }

    internal static bool QuitAsked => State.QuitAsked;

    internal static bool RestartAsked => State.RestartAsked;

    internal static void TellPaused(bool paused) => Isolated.Raise(State.Paused, paused);

    internal static void TellQuitting() => Isolated.Raise(State.Quitting);

    internal static void TellLowMemory() => Isolated.Raise(State.LowMemory);
}

/// <summary>What the front above stands for; a new game gets a new one.</summary>
sealed class HostState
{
    public int FrameRate = 60;
    public bool QuitAsked, RestartAsked;
    public ISystem System = new MemorySystem();
    public Action<bool>? Paused;
    public Action? Quitting, LowMemory;
}

/// <summary>The desktop around the game.</summary>
interface ISystem
{
    string Clipboard { get; set; }

    Task<bool> Open(string address);
}

/// <summary>Stands in for a desktop where there is none, and remembers what the game asked of it.</summary>
sealed class MemorySystem : ISystem
{
    public List<string> Opened { get; } = [];

    public string Clipboard { get; set; } = "";

    public Task<bool> Open(string address)
    {
        Opened.Add(address);
        return Task.FromResult(true);
    }
}
