using TQ;

namespace QXGame;

/// <summary>Follows the one chance for an advertisement after a win. Nothing is recorded yet.</summary>
public sealed class InterstitialJourneyTracker : Singleton<InterstitialJourneyTracker>
{
    public void Init() => GameEvent.AdStep.Watch(Follow, this);

    static void Follow(AdNews news)
    {
    }
}
