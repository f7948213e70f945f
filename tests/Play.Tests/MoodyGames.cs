using Desktop;
using Pelko;

namespace Play.Tests;

/// <summary>How a games platform can be.</summary>
enum Mood
{
    Fine,
    SignedOut,
    Failing,

    /// <summary>Lets the player in and then never answers again.</summary>
    Silent,
}

/// <summary>The local games platform on its worse days.</summary>
sealed class MoodyGames : PlayGamesPlatform
{
    readonly LocalGames _games = new();

    public required Mood Mood { get; set; }

    /// <summary>All that were given out.</summary>
    public static List<string> Codes { get; } = [];

    public override void Authenticate(Action<SignInStatus> callback) => callback(Mood == Mood.SignedOut ? SignInStatus.Canceled : SignInStatus.Success);

    public override void ManuallyAuthenticate(Action<SignInStatus> callback) => Authenticate(callback);

    public override string GetUserId() => _games.GetUserId();

    public override string GetUserDisplayName() => _games.GetUserDisplayName();

    public override void RequestServerSideAccess(bool forceRefreshToken, Action<string> callback) => Answer<string>(
        answer => _games.RequestServerSideAccess(forceRefreshToken, code =>
        {
            Codes.Add(code);
            answer(code);
        }), "", callback);

    public override void LoadAchievements(Action<IReadOnlyList<PlayGamesAchievement>?> callback) => Answer(_games.LoadAchievements, null, callback);

    public override void UnlockAchievement(string id, Action<bool> callback) =>
        Answer<bool>(answer => _games.UnlockAchievement(id, answer), false, callback);

    public override void IncrementAchievement(string id, int steps, Action<bool> callback) =>
        Answer<bool>(answer => _games.IncrementAchievement(id, steps, answer), false, callback);

    public override void ShowAchievementsUI() => _games.ShowAchievementsUI();

    void Answer<T>(Action<Action<T>> call, T failure, Action<T> callback)
    {
        if (Mood == Mood.Fine)
            call(callback);
        else if (Mood == Mood.Failing)
            callback(failure);
    }
}
