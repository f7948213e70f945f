using Engine;

namespace QXGame;

/// <summary>Switches for trying things out. They last until the game ends.</summary>
public static class QxDebugVars
{
    static readonly Static<Switches> _switches = new();

    /// <summary>Leaves out the buttons for rays and hints.</summary>
    public static bool SimpleUI
    {
        get => Current.SimpleUI;
        set => Current.SimpleUI = value;
    }

    /// <summary>Whether the screen flashes when a life is lost.</summary>
    public static bool ShowLoseLifeEffect
    {
        get => Current.ShowLoseLifeEffect;
        set => Current.ShowLoseLifeEffect = value;
    }

    static Switches Current => _switches.GetOrMake(static () => new Switches());

    sealed class Switches
    {
        public bool SimpleUI { get; set; }

        public bool ShowLoseLifeEffect { get; set; } = true;
    }
}
