using Engine;

namespace Pelko;

public enum GameServiceDataStoreState
{
    /// <summary>Nobody has signed in yet.</summary>
    Initialized,
    Updating,
    Ready,
    Error,
}

/// <summary>
/// Brings the games platform and what is kept here together, once a game, when the player has signed in. The greater progress
/// wins on both sides.
/// </summary>
public sealed class GooglePlayGamesService(LocalAchievementProvider local, GPAchievementProvider platform, IReadOnlyList<Achievement> achievements)
{
    const string Tag = nameof(GooglePlayGamesService);

    public GameServiceDataStoreState State { get; private set; }

    /// <summary>Waits for sign-ins from now on.</summary>
    public void Initialize() => GooglePlayGamesAuthAgent.Instance.LoginSucceeded.Subscribe(player => OnLogin(player.PlayerId).Forget());

    async Task OnLogin(string playerId)
    {
        await local.SignIn(playerId);
        if (State != GameServiceDataStoreState.Initialized)
        {
            Log.D($"Skip sync flow; data store state is {State}.", Tag);
            return;
        }
        State = GameServiceDataStoreState.Updating;
        try
        {
            var there = Compare(await GPAchievementProvider.Load());
            var here = await local.RaiseTo(there);
            var missing = there.Zip(here, static (known, record) => known with { Count = record.Progress - known.Count });
            await GPAchievementProvider.Send(missing.Where(static step => step.Count > 0));
            platform.IsReady = true;
            State = GameServiceDataStoreState.Ready;
        }
        catch (Exception fault)
        {
            Log.W($"Google Play Games initialization failed: {fault.Message}", Tag);
            State = GameServiceDataStoreState.Error;
        }
    }

    /// <summary>How far the player is at the platform with the achievements that it knows.</summary>
    List<AchievementStep> Compare(IReadOnlyDictionary<string, PlayGamesAchievement> known)
    {
        List<AchievementStep> steps = [];
        foreach (var achievement in achievements)
        {
            if (achievement.FindBinding(platform.Id) is { } binding && known.TryGetValue(binding.RemoteId, out var there))
                steps.Add(new(achievement, there.Completed ? achievement.Target : there.CurrentSteps));
            else
                Log.W($"Google Play Games doesn't know the achievement {achievement.Id}", Tag);
        }
        return steps;
    }
}
