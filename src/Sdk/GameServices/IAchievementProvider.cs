namespace Pelko;

/// <summary>Steps towards an achievement. What is done at once takes one.</summary>
public readonly record struct AchievementStep(Achievement Achievement, int Count);

/// <summary>One place where achievements are kept.</summary>
public interface IAchievementProvider
{
    string Id { get; }

    /// <summary>Keeps what the player has achieved at one moment. Calls can overlap and take effect in their order.</summary>
    /// <returns>Whether all of it is kept.</returns>
    Task<bool> Advance(IReadOnlyList<AchievementStep> steps);

    /// <summary>Opens the provider's own page of achievements, if it has one.</summary>
    Task Show();
}
