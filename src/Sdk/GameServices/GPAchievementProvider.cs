namespace Pelko;

/// <summary>
/// Keeps achievements at the games platform, once <see cref="GooglePlayGamesService"/> has brought both sides together. What it
/// misses before that, or for want of an answer, gets there the next time they are.
/// </summary>
public sealed class GPAchievementProvider : IAchievementProvider
{
    public const string ProviderId = "google_play_games";

    public string Id => ProviderId;

    public bool IsReady { get; internal set; }

    static PlayGamesPlatform Platform => PlayGamesPlatform.Instance;

    public Task<bool> Advance(IReadOnlyList<AchievementStep> steps) => IsReady ? Send(steps) : Task.FromResult(false);

    public Task Show()
    {
        Platform.ShowAchievementsUI();
        return Task.CompletedTask;
    }

    /// <summary>What the platform keeps, by its own ids.</summary>
    /// <exception cref="TimeoutException">It doesn't answer.</exception>
    /// <exception cref="InvalidOperationException">It can't say.</exception>
    internal static async Task<IReadOnlyDictionary<string, PlayGamesAchievement>> Load()
    {
        var known = await PlatformAnswer.Of<IReadOnlyList<PlayGamesAchievement>?>(Platform.LoadAchievements);
        return known?.DistinctBy(static achievement => achievement.Id).ToDictionary(static achievement => achievement.Id)
            ?? throw new InvalidOperationException("The games platform can't load achievements");
    }

    internal static async Task<bool> Send(IEnumerable<AchievementStep> steps)
    {
        var answers = await Task.WhenAll(steps.Select(static step => PlatformAnswer.Of<bool>(answer =>
        {
            string id = step.Achievement.FindBinding(ProviderId)!.RemoteId;
            if (step.Achievement.IsIncremental)
                Platform.IncrementAchievement(id, step.Count, answer);
            else
                Platform.UnlockAchievement(id, answer);
        })));
        return !answers.Contains(false);
    }
}
