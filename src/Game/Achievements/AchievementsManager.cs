using TQ;

namespace QXGame;

/// <summary>Awards achievements for play. There are none yet.</summary>
public sealed class AchievementsManager : Singleton<AchievementsManager>
{
    public void SubscribeGameplay()
    {
    }

    public void UnsubscribeGameplay()
    {
    }
}
