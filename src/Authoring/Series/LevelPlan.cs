using Levels;

namespace Authoring;

/// <summary>Everything that decides what a generated level will be. The same plan always gives the same level.</summary>
/// <param name="Shape">The name of the board's shape, for people.</param>
/// <param name="Seed">The first of the seeds that are tried.</param>
public sealed record LevelPlan(int Id, LevelDifficulty Difficulty, string Shape, BoardShapeConfig Board, SegmentGenConfig Targets, int Seed)
{
    public IReadOnlyList<SpriteConfig> Cats { get; init; } = [];

    /// <summary>Arrows drawn by hand that the others are laid around.</summary>
    public IReadOnlyList<SegmentConfig> Drawn { get; init; } = [];
}
