using TQ;

namespace QXGame;

/// <summary>All of the player's lasting progress. Values in memory are the truth while the game runs; each change is stored at once.</summary>
public sealed class GameProfile : Singleton<GameProfile>
{
    public UserProfile UserProfile { get; } = new();

    public MainLineProfile MainLineProfile { get; } = new();

    public DailyChallengeProfile DailyChallengeProfile { get; } = new();

    public TutorialProfile TutorialProfile { get; } = new();

    public RatingProfile RatingProfile { get; } = new();

    /// <summary>Reads everything; once, before any director starts.</summary>
    public void Init() => Load();

    public void Load()
    {
        UserProfile.Load();
        MainLineProfile.Load();
        TutorialProfile.Load();
        RatingProfile.Load();
    }

    /// <summary>Begins anew, for trying things out.</summary>
    public void Clear()
    {
        UserProfile.Clear();
        MainLineProfile.Clear();
        TutorialProfile.Clear();
        RatingProfile.Clear();
    }

    public override string ToString() => $"{{U:{UserProfile};L:{MainLineProfile};T:{TutorialProfile}}}";
}
