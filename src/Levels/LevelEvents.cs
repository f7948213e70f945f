namespace Levels;

/// <summary>Tells that a level has started.</summary>
/// <param name="RemainingSegments">A list of its own, which later play doesn't change.</param>
public readonly record struct QxEventLevelStartedParam(
    int LevelIndex,
    Level Level,
    int LeftLives,
    int MaxLives,
    int Difficulty,
    List<int> RemainingSegments,
    bool IsContinue,
    bool IsReplay,
    bool PlayEnterAnim);

/// <summary>Tells that a level was won.</summary>
/// <param name="CatId">The kind of the level's first cat, -1 without cats.</param>
public readonly record struct QxEventLevelCompletedParam(
    int LevelIndex,
    int LeftLives,
    int MaxLives,
    int Difficulty,
    bool IsCatLevel,
    int CatId)
{
    /// <summary>No life was lost.</summary>
    public bool IsFullLivesPass => LeftLives == MaxLives;
}
