namespace Pelko;

/// <summary>
/// Tells every provider what was achieved, in their order and at once: one that fails or takes its time keeps no other from it.
/// Nothing here fails; what goes wrong is logged.
/// </summary>
public sealed class AchievementService(params IReadOnlyList<IAchievementProvider> providers)
{
    const string Tag = nameof(AchievementService);

    /// <returns>Whether at least one provider has kept it all.</returns>
    public async Task<bool> Advance(params IReadOnlyList<AchievementStep> steps)
    {
        string what = string.Join(", ", steps.Select(static step => $"{step.Achievement.Id} +{step.Count}"));
        var answers = await Task.WhenAll(providers.Select(provider => Ask(provider, what, () => provider.Advance(steps))));
        return answers.Contains(true);
    }

    /// <summary>Opens the providers' own pages of achievements.</summary>
    public Task ShowUI() => Task.WhenAll(providers.Select(static provider => Ask(provider, "its page", async () =>
    {
        await provider.Show();
        return true;
    })));

    static async Task<bool> Ask(IAchievementProvider provider, string what, Func<Task<bool>> call)
    {
        try
        {
            bool isDone = await call();
            Log.D($"{provider.Id} {(isDone ? "has done" : "has skipped")} {what}", Tag);
            return isDone;
        }
        catch (Exception fault)
        {
            Log.W($"{provider.Id} has failed with {what}: {fault.Message}", Tag);
            return false;
        }
    }
}
