using TQ;

namespace QXGame;

/// <summary>Awards achievements for play. There are none yet.</summary>
public sealed class AchievementsManager : Singleton<AchievementsManager>
{
    /// <summary>Opens the list of all achievements.</summary>
    public void ShowAchievementUI()
    {
    }

    public void SubscribeGameplay()
    {
    }

    public void UnsubscribeGameplay()
    {
    }
}
