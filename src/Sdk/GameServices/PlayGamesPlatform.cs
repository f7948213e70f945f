using Engine;

namespace Pelko;

public enum SignInStatus
{
    Success = 0,
    InternalError = 1,
    Canceled = 2,
}

/// <summary>An achievement as the platform keeps it for the player.</summary>
/// <param name="TotalSteps">1 for what is done at once.</param>
public sealed record PlayGamesAchievement(string Id, bool Completed, int CurrentSteps, int TotalSteps);

/// <summary>
/// A games platform outside this program. The default stands in where there is none: nobody can sign in, and nothing is kept.
/// Each callback comes once, on the main thread, and may come before the call returns.
/// </summary>
public class PlayGamesPlatform
{
    static readonly Static<PlayGamesPlatform> _current = new();

    public static PlayGamesPlatform Instance
    {
        get => _current.GetOrMake(static () => new PlayGamesPlatform());
        set => _current.Value = value;
    }

    /// <summary>Lets the platform write its debug lines.</summary>
    public bool DebugLogEnabled { get; set; }

    /// <summary>Signs in without asking the player.</summary>
    public virtual void Authenticate(Action<SignInStatus> callback) => callback(SignInStatus.Canceled);

    /// <summary>Asks the player to sign in.</summary>
    public virtual void ManuallyAuthenticate(Action<SignInStatus> callback) => callback(SignInStatus.Canceled);

    /// <summary>Empty while nobody is signed in.</summary>
    public virtual string GetUserId() => "";

    /// <summary>Empty while nobody is signed in.</summary>
    public virtual string GetUserDisplayName() => "";

    /// <summary>Gets a code with which a backend can ask for the player; empty when there is none. It is a secret.</summary>
    public virtual void RequestServerSideAccess(bool forceRefreshToken, Action<string> callback) => callback("");

    /// <summary>Gets all achievements that the platform knows, null when it can't say.</summary>
    public virtual void LoadAchievements(Action<IReadOnlyList<PlayGamesAchievement>?> callback) => callback(null);

    public virtual void UnlockAchievement(string id, Action<bool> callback) => callback(false);

    /// <summary>Shows an achievement that was hidden until now.</summary>
    public virtual void RevealAchievement(string id, Action<bool> callback) => callback(false);

    /// <param name="steps">At least 1.</param>
    public virtual void IncrementAchievement(string id, int steps, Action<bool> callback) => callback(false);

    /// <summary>Opens the platform's own page of achievements.</summary>
    public virtual void ShowAchievementsUI() { }
}
