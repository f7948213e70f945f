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
        Log.D($"Incrementing achievement {string.Join(", ", steps.Select(static step => $"{step.Achievement.Id} by {step.Count}"))} on all providers.", Tag);
        var results = await Ask(async provider => new AchievementProviderIncrementResult(AchievementIncrementStatus.Success, await provider.Advance(steps)), Fail);
        return new(results);

        static AchievementProviderIncrementResult Fail(string provider, Exception fault)
        {
            bool isSupported = fault is not NotSupportedException;
            Log.W(isSupported
                ? $"Failed to increment achievement on provider {provider}: {fault.Message}"
                : $"Provider {provider} does not support incrementing achievements: {fault.Message}", Tag);
            return new(isSupported ? AchievementIncrementStatus.Failed : AchievementIncrementStatus.NotSupported, [], fault.Message, fault);
        }
    }

    /// <summary>Shows an achievement that was hidden until now.</summary>
    /// <returns>Whether every provider does.</returns>
    public async Task<bool> Reveal(Achievement achievement)
    {
        Log.D($"Revealing achievement {achievement.Id} on all providers.", Tag);
        var results = await Ask(provider => provider.Reveal(achievement), static (provider, fault) =>
        {
            Log.W($"Failed to reveal achievement on provider {provider}: {fault.Message}", Tag);
            return false;
        });
        return !results.ContainsValue(false);
    }

    /// <summary>Opens the providers' own pages of achievements.</summary>
    public Task ShowUI() => Ask(async provider =>
    {
        await provider.Show();
        return true;
    }, static (provider, fault) =>
    {
        Log.W($"Failed to show achievements from provider {provider} with exception : {fault.Message}", Tag);
        return false;
    });

    /// <param name="fail">Gets the provider's id, and gives the result of one that has failed.</param>
    async Task<Dictionary<string, T>> Ask<T>(Func<IAchievementProvider, Task<T>> call, Func<string, Exception, T> fail)
    {
        var results = await Task.WhenAll(_providers.Values.Select(async provider =>
        {
            try
            {
                return KeyValuePair.Create(provider.Id, await call(provider));
            }
            catch (Exception fault)
            {
                return KeyValuePair.Create(provider.Id, fail(provider.Id, fault));
            }
        }));
        return new(results);
    }
}
