namespace Pelko;

/// <summary>
/// One place where achievements are kept. Calls can overlap; each takes its effect in the order of the calls. What a provider
/// can't do it answers with a <see cref="NotSupportedException"/>.
/// </summary>
public interface IAchievementProvider
{
    string Id { get; }

    /// <summary>Shows an achievement that was hidden.</summary>
    Task<bool> Reveal(Achievement achievement);

    /// <returns>Whether it is unlocked now.</returns>
    Task<bool> Unlock(Achievement achievement);

    /// <param name="step">At least 1.</param>
    /// <returns>Whether it is complete now.</returns>
    Task<bool> Increment(Achievement achievement, int step);

    /// <summary>Opens the provider's own page of achievements, if it has one.</summary>
    Task Show();
}
