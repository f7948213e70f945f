namespace Pelko;

/// <summary>Steps towards an achievement. What is done at once takes one.</summary>
public readonly record struct AchievementStep(Achievement Achievement, int Count);

/// <summary>One place where achievements are kept.</summary>
public interface IAchievementProvider
{
    string Id { get; }

    /// <summary>Keeps what the player has achieved at one moment. Calls can overlap and take effect in their order. Fewer steps than one count as one.</summary>
    /// <returns>Those of the achievements that are completed now.</returns>
    /// <exception cref="NotSupportedException">Nothing of the kind is ever kept here. Any other exception: it isn't all kept this time.</exception>
    Task<IReadOnlyList<Achievement>> Advance(IReadOnlyList<AchievementStep> steps);

    /// <summary>Shows an achievement that was hidden until now.</summary>
    /// <returns>Whether the player sees it.</returns>
    Task<bool> Reveal(Achievement achievement);

    /// <summary>Opens the provider's own page of achievements, if it has one.</summary>
    Task Show();
}
