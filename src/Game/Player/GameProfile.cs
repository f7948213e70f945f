using TQ;

namespace QXGame;

/// <summary>
/// All of the player's lasting progress. What each part keeps has a <see cref="SavedAttribute"/>. It is read once, at the
/// launch; from then on the values in memory are the truth, and each change is stored at once.
/// </summary>
public sealed class GameProfile : Singleton<GameProfile>
{
    public UserProfile UserProfile { get; } = new();

    public MainLineProfile MainLineProfile { get; } = new();

    public DailyChallengeProfile DailyChallengeProfile { get; } = new();

    public TutorialProfile TutorialProfile { get; } = new();

    public AnalyticsProfile AnalyticsProfile { get; } = new();

    public RatingProfile RatingProfile { get; } = new();

    Progress[] All => [UserProfile, MainLineProfile, DailyChallengeProfile, TutorialProfile, AnalyticsProfile, RatingProfile];

    /// <summary>Reads everything; once, before any director starts.</summary>
    public void Init() => Load();

    public void Load()
    {
        foreach (var progress in All)
            progress.Load();
    }

    /// <summary>Begins anew, for trying things out.</summary>
    public void Clear()
    {
        foreach (var progress in All)
            progress.Clear();
    }

    public override string ToString() => $"{{U:{UserProfile};L:{MainLineProfile};T:{TutorialProfile}}}";
}
