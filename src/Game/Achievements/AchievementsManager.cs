using TQ;

namespace QXGame;

/// <summary>Awards achievements for play. There are none yet.</summary>
public sealed class AchievementsManager : Singleton<AchievementsManager>
{
    /// <summary>Opens the list of all achievements.</summary>
    public void ShowAchievementUI()
    {
    }

    /// <summary>Waits for runs of play.</summary>
    public void Init()
    {
        GameEvent.PlayBegins.Add(_ => SubscribeGameplay(), this);
        GameEvent.PlayEnds.Add(_ => UnsubscribeGameplay(), this);
    }

    public void SubscribeGameplay()
    {
    }

    public void UnsubscribeGameplay()
    {
    }
}
