using static System.FormattableString;
using Result = Levels.LevelDeliveryDataValidationResult;

namespace Levels;

/// <summary>
/// Judges levels and sequences before the game uses them, wherever they come from. The first fault decides. Nothing here
/// throws for bad data. Whether a level can be won tells <see cref="EscapeTest.FindStuckArrow"/>.
/// </summary>
public static class LevelDeliveryDataValidator
{
    public const int SupportedSequenceFormat = 1;
    public const int MaxSequenceLevelCount = 10000;
    public const int MaxGridDimension = 128;
    public const int MaxGridCellCount = 8192;
    public const int MaxSegmentCount = 512;
    public const int MaxPointsPerSegment = 512;
    public const int MaxTotalSegmentPointCount = 8192;
    public const int MaxSpriteCount = 64;
    public const int MaxSpriteSize = 128;

    /// <param name="expectedLevelId">The id that the file's name promises, if any.</param>
    /// <param name="supportedSpriteIds">The kinds of cats that the game knows.</param>
    public static Result ValidateLevel(LevelConfig? config, int? expectedLevelId, IReadOnlySet<int>? supportedSpriteIds)
    {
        if (config == null)
            return Result.Invalid("$", "level config is null");

        var head = ValidateHead(config, expectedLevelId);
        return head.IsValid ? new LevelBoardValidator(config, supportedSpriteIds).Validate() : head;
    }

    /// <param name="supportedSpriteIds">Always a new set, with the ids found before the first fault.</param>
    public static Result ValidateSpriteCatalog(IReadOnlyList<LevelSpriteSetting?>? settings, out HashSet<int> supportedSpriteIds)
    {
        supportedSpriteIds = [];
        if (settings == null)
            return Result.Invalid("levelSprites", "sprite catalog is null");

        for (int i = 0; i < settings.Count; i++)
        {
            string path = Invariant($"levelSprites[{i}]");
            if (settings[i] is not { } setting)
                return Result.Invalid(path, "must not be null");
            if (setting.id < 0)
                return Result.Invalid(path + ".id", Invariant($"must be non-negative, actual={setting.id}"));
            if (!supportedSpriteIds.Add(setting.id))
                return Result.Invalid(path + ".id", Invariant($"duplicate sprite id: {setting.id}"));
        }

        return Result.Valid;
    }

    /// <summary>Judges a delivered sequence.</summary>
    /// <param name="expectedName">The file's name without its extension.</param>
    /// <param name="expectedLevelFile">Where levels of this track lie, with {id} in place of the id.</param>
    public static Result ValidateSequence(SequenceJson? sequence, string expectedName, string expectedLevelFile)
    {
        if (sequence == null)
            return Result.Invalid("$", "sequence is null");
        if (sequence.format != SupportedSequenceFormat)
            return Result.Invalid("format", Invariant($"expected={SupportedSequenceFormat} actual={sequence.format}"));
        if (string.IsNullOrEmpty(sequence.name))
            return Result.Invalid("name", "must not be empty");
        if (sequence.name != expectedName)
            return Result.Invalid("name", $"expected={expectedName} actual={sequence.name}");
        if (sequence.levelFile != expectedLevelFile)
            return Result.Invalid("levelFile", $"expected={expectedLevelFile} actual={sequence.levelFile ?? "<null>"}");
        return ValidateSequenceLevelIds(sequence.levelIds);
    }

    /// <summary>Judges a packaged sequence.</summary>
    public static Result ValidateSequence(LevelMapConfig? sequence) =>
        sequence == null ? Result.Invalid("$", "level map config is null") : ValidateSequenceLevelIds(sequence.levelIds);

    /// <summary>An id may come more than once.</summary>
    public static Result ValidateSequenceLevelIds(IReadOnlyList<int>? levelIds)
    {
        int count = levelIds?.Count ?? 0;
        if (count is 0 or > MaxSequenceLevelCount)
            return Result.Invalid("levelIds", Invariant($"count must be 1..{MaxSequenceLevelCount}, actual={count}"));

        for (int i = 0; i < count; i++)
        {
            if (levelIds![i] <= 0)
                return Result.Invalid(Invariant($"levelIds[{i}]"), Invariant($"must be positive, actual={levelIds[i]}"));
        }

        return Result.Valid;
    }

    static Result ValidateHead(LevelConfig config, int? expectedLevelId)
    {
        int width = config.gridWidth, height = config.gridHeight;
        if (config.levelId < 1)
            return Result.Invalid("levelId", Invariant($"must be positive, actual={config.levelId}"));
        if (expectedLevelId is { } expected && expected != config.levelId)
            return Result.Invalid("levelId", Invariant($"expected={expected} actual={config.levelId}"));
        if (config.difficulty is < LevelDifficulty.Normal or > LevelDifficulty.SuperHard)
            return Result.Invalid("difficulty", Invariant($"must be {LevelDifficulty.Normal}..{LevelDifficulty.SuperHard} (0..2), actual={(int)config.difficulty}"));
        if (width is < 1 or > MaxGridDimension)
            return Result.Invalid("gridWidth", Invariant($"must be 1..{MaxGridDimension}, actual={width}"));
        if (height is < 1 or > MaxGridDimension)
            return Result.Invalid("gridHeight", Invariant($"must be 1..{MaxGridDimension}, actual={height}"));
        if (width * height > MaxGridCellCount)
            return Result.Invalid("gridWidth/gridHeight", Invariant($"cell count must be <= {MaxGridCellCount}, actual={width * height} ({width}x{height})"));
        return Result.Valid;
    }
}
