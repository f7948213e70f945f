namespace Pelko;

/// <summary>A games platform, as far as achievements go.</summary>
public interface IGameService
{
    bool IsReady { get; }

    /// <summary>Null when it keeps no achievements. Asked once it has started.</summary>
    IAchievementProvider? AchievementProvider { get; }

    /// <param name="achievements">All that there is to achieve.</param>
    Task Initialize(IReadOnlyList<Achievement> achievements);
}
