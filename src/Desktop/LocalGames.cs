using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Desktop;

/// <summary>Stands in for a games platform. Whoever plays is signed in, and what they achieve lies with their files.</summary>
public sealed class LocalGames : PlayGamesPlatform
{
    const string Group = "games";

    public override void Authenticate(Action<SignInStatus> callback) => callback(SignInStatus.Success);

    public override void ManuallyAuthenticate(Action<SignInStatus> callback) => callback(SignInStatus.Success);

    public override string GetUserId() => Device.Id;

    public override string GetUserDisplayName() => Environment.UserName is { Length: > 0 } name ? name : "Player";

    /// <summary>Nobody asks for the player by it, so any code will do.</summary>
    public override void RequestServerSideAccess(bool forceRefreshToken, Action<string> callback) => callback(Guid.NewGuid().ToString("N"));

    public override void LoadAchievements(Action<IReadOnlyList<PlayGamesAchievement>?> callback) =>
        callback([.. Achievements.AllAchievements.Select(static achievement =>
        {
            int steps = PelkoProperty.Instance.GetInt(Key(achievement.Id), 0);
            return new PlayGamesAchievement(achievement.Id, steps >= achievement.Target, steps, achievement.Target);
        })]);

    public override void UnlockAchievement(string id, Action<bool> callback) => IncrementAchievement(id, int.MaxValue, callback);

    public override void IncrementAchievement(string id, int steps, Action<bool> callback)
    {
        int target = Achievements.GetAchievement(id)!.Target;
        int former = PelkoProperty.Instance.GetInt(Key(id), 0);
        PelkoProperty.Instance.SetInt(Key(id), Math.Min(steps, target - former) + former);
        callback(true);
    }

    public override void ShowAchievementsUI() => App.UI.OpenSync<AchievementsView>();

    static PropertyKey Key(string id) => PropertyKey.General(id, group: Group);
}
