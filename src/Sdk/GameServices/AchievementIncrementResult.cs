namespace Pelko;

public enum AchievementIncrementStatus
{
    Success = 0,
    Failed = 1,
    NotSupported = 2,
}

/// <summary>What became of an advance at one provider.</summary>
/// <param name="Completed">Those of the achievements that are completed now.</param>
/// <param name="Description">Why it has failed.</param>
public sealed record AchievementProviderIncrementResult(
    AchievementIncrementStatus Status, IReadOnlyList<Achievement> Completed, string Description = "", Exception? Cause = null);

/// <summary>What became of an advance everywhere, by the providers' ids.</summary>
public sealed record AchievementIncrementResult(IReadOnlyDictionary<string, AchievementProviderIncrementResult> Providers)
{
    /// <summary>Whether at least one provider has kept it all.</summary>
    public bool IsSuccess => Providers.Values.Any(static result => result.Status == AchievementIncrementStatus.Success);
}
