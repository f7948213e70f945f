using TQ;

namespace QXGame;

/// <summary>Decides when to ask for a rating. The player is never asked yet.</summary>
public sealed class RatingManager : Singleton<RatingManager>
{
    public bool TryShowRating() => false;
}
