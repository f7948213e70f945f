using TQ;

namespace QXGame;

/// <summary>Reports which pages the player sees, and what leads there. Nothing is recorded yet.</summary>
public sealed class ScreenAnalytics : Singleton<ScreenAnalytics>
{
    public void Init() => GameEvent.Seen.Watch(Report, this);

    static void Report(Sight sight, int date)
    {
    }
}
