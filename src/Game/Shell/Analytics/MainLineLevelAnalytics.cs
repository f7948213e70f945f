using TQ;

namespace QXGame;

/// <summary>Tells the analytics how levels of the main line begin and end. Nothing is recorded yet.</summary>
public sealed class MainLineLevelAnalytics : Singleton<MainLineLevelAnalytics>
{
    public void Subscribe()
    {
    }

    public void Unsubscribe()
    {
    }

    public void ReportLevelExit()
    {
    }
}
