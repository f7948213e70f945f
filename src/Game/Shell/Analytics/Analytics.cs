using TQ;

namespace QXGame;

/// <summary>Tells the analytics what happens in play. Nothing is recorded yet.</summary>
public sealed class Analytics : Singleton<Analytics>
{
    public void ApplyUserCoinProperty()
    {
    }
}
