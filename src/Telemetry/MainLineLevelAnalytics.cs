using Levels;
using TQ;

namespace QXGame;

/// <summary>Reports how levels of the main line begin and end, while it is played. Nothing is recorded yet.</summary>
public sealed class MainLineLevelAnalytics : Singleton<MainLineLevelAnalytics>
{
    public void Init()
    {
        GameEvent.PlayBegins.Watch(OnPlayBegins, this);
        GameEvent.PlayEnds.Watch(OnPlayEnds, this);
    }

    public void Subscribe()
    {
    }

    public void Unsubscribe()
    {
    }

    public void ReportLevelExit()
    {
    }

    void OnPlayBegins(GameMode mode)
    {
        if (mode == GameMode.Main)
            Subscribe();
    }

    void OnPlayEnds(GameMode mode)
    {
        if (mode != GameMode.Main)
            return;
        ReportLevelExit();
        Unsubscribe();
    }
}
