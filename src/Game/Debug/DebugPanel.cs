using Engine;

namespace QXGame;

/// <summary>The door to the testers' workbench, of which the game knows no more. Until somebody hands one over, it leads nowhere.</summary>
public static class DebugPanel
{
    static readonly Static<Action> _door = new();

    /// <summary>Says for one game how its workbench is opened.</summary>
    public static void LeadTo(Action open) => _door.Value = open;

    public static void Open() => _door.Value?.Invoke();
}
