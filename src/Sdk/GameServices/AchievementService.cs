namespace Pelko;

/// <summary>
/// Tells every provider what was achieved, all at once: one that fails or takes its time keeps no other from it. Nothing here
/// fails; what goes wrong is logged. For the main thread.
/// </summary>
public sealed class AchievementService
{
    const string Tag = nameof(AchievementService);

    readonly OrderedDictionary<string, IAchievementProvider> _providers = [];

    /// <summary>Adds a provider, in place of a former one with the same id.</summary>
    public void AddProvider(IAchievementProvider provider) => _providers[provider.Id] = provider;

    public async Task<AchievementIncrementResult> Advance(params IReadOnlyList<AchievementStep> steps)
    {
        string what = string.Join(", ", steps.Select(static step => $"{step.Achievement.Id} +{step.Count}"));
        var results = await Ask(what, async provider => new AchievementProviderIncrementResult(AchievementIncrementStatus.Success, await provider.Advance(steps)), Fail);
        return new(results);

        static AchievementProviderIncrementResult Fail(Exception fault) =>
            new(fault is NotSupportedException ? AchievementIncrementStatus.NotSupported : AchievementIncrementStatus.Failed, [], fault.Message, fault);
    }

    /// <summary>Shows an achievement that was hidden until now.</summary>
    /// <returns>Whether every provider does.</returns>
    public async Task<bool> Reveal(Achievement achievement)
    {
        var results = await Ask($"revealing {achievement.Id}", provider => provider.Reveal(achievement), static _ => false);
        return !results.ContainsValue(false);
    }

    /// <summary>Opens the providers' own pages of achievements.</summary>
    public Task ShowUI() => Ask("its page", async provider =>
    {
        await provider.Show();
        return true;
    }, static _ => false);

    async Task<Dictionary<string, T>> Ask<T>(string what, Func<IAchievementProvider, Task<T>> call, Func<Exception, T> fail)
    {
        var results = await Task.WhenAll(_providers.Values.Select(async provider =>
        {
            try
            {
                var result = await call(provider);
                Log.D($"{provider.Id} has answered {what}", Tag);
                return KeyValuePair.Create(provider.Id, result);
            }
            catch (Exception fault)
            {
                Log.W($"{provider.Id} has failed with {what}: {fault.Message}", Tag);
                return KeyValuePair.Create(provider.Id, fail(fault));
            }
        }));
        return new(results);
    }
}
