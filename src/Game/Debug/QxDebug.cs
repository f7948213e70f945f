namespace QXGame;

/// <summary>The panel with which the game's makers try things out. There is none yet.</summary>
public static class QxDebug
{
    public static void ShowPanel()
    {
    }
}
