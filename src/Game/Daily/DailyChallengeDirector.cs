using TQ;

namespace QXGame;

/// <summary>Runs the daily challenge. There is none yet, and everybody who asks is told so.</summary>
public sealed class DailyChallengeDirector : Singleton<DailyChallengeDirector>
{
    public bool IsAvailable => false;

    /// <summary>Null when available.</summary>
    public string? UnavailableReason => "there are no daily levels yet";
}
