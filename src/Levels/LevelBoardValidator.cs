using static System.FormattableString;
using Result = Levels.LevelDeliveryDataValidationResult;

namespace Levels;

/// <summary>Judges the arrows and cats of one level whose board has a legal size.</summary>
sealed class LevelBoardValidator(LevelConfig level, IReadOnlySet<int>? supportedSpriteIds)
{
    /// <summary>Which arrow covers each cell, by its place in the list.</summary>
    readonly BoardData _board = new(level);

    /// <summary>Which arrow last had a corner on each cell.</summary>
    readonly BoardData _corners = new(level);

    readonly HashSet<GridPoint> _heads = [];
    readonly List<GridPoint> _covered = [];
    readonly HashSet<GridPoint> _spritePositions = [];
    int _pointCount;

    public Result Validate()
    {
        var segments = level.initialSegments;
        if (segments == null)
            return Result.Invalid("initialSegments", "must not be null");
        if (segments.Count is 0 or > LevelDeliveryDataValidator.MaxSegmentCount)
            return Result.Invalid("initialSegments", Invariant($"count must be 1..{LevelDeliveryDataValidator.MaxSegmentCount}, actual={segments.Count}"));
        for (int i = 0; i < segments.Count; i++)
        {
            if (ValidateSegment(segments[i], i) is { IsValid: false } fault)
                return fault;
        }

        var sprites = level.initialSprites;
        if (sprites == null)
            return Result.Invalid("initialSprites", "must not be null");
        if (sprites.Count > LevelDeliveryDataValidator.MaxSpriteCount)
            return Result.Invalid("initialSprites", Invariant($"count must be 0..{LevelDeliveryDataValidator.MaxSpriteCount}, actual={sprites.Count}"));
        for (int i = 0; i < sprites.Count; i++)
        {
            if (ValidateSprite(sprites[i], Invariant($"initialSprites[{i}]")) is { IsValid: false } fault)
                return fault;
        }

        return Result.Valid;
    }

    Result ValidateSegment(SegmentConfig? segment, int index)
    {
        string path = Invariant($"initialSegments[{index}]");
        if (segment == null)
            return Result.Invalid(path, "must not be null");

        path += ".points";
        var points = segment.points;
        if (points == null)
            return Result.Invalid(path, "must not be null");
        if (points.Count is < 2 or > LevelDeliveryDataValidator.MaxPointsPerSegment)
            return Result.Invalid(path, Invariant($"count must be 2..{LevelDeliveryDataValidator.MaxPointsPerSegment}, actual={points.Count}"));

        const int maxTotal = LevelDeliveryDataValidator.MaxTotalSegmentPointCount;
        _pointCount += points.Count;
        if (_pointCount > maxTotal)
            return Result.Invalid("initialSegments", Invariant($"total point count must be <= {maxTotal}, actual>{maxTotal}"));

        for (int i = 0; i < points.Count; i++)
        {
            if (FindCornerFault(points, i, index) is { } fault)
                return Result.Invalid(Invariant($"{path}[{i}]"), fault);
        }

        if (!_heads.Add(points[0]))
            return Result.Invalid(path + "[0]", $"duplicate arrow start/segment id: {points[0]}");

        string? overlap = FindOverlap(segment, index);
        return overlap == null ? Result.Valid : Result.Invalid(path, overlap);
    }

    string? FindCornerFault(List<GridPoint> points, int corner, int index)
    {
        var point = points[corner];
        if (!_board.IsInBounds(point))
            return Invariant($"out of grid bounds: point={point}, grid={level.gridWidth}x{level.gridHeight}");
        if (_corners.GetGridPointValue(point) == index)
            return $"duplicates an earlier point in the same segment: {point}";
        if (point.isSemi)
            return $"must be a whole cell, not the half-cell {point}";

        _corners.SetGridPoint(index, point);
        if (corner == 0)
            return null;

        var edge = point - points[corner - 1];
        bool isStraight = edge.x == 0 || edge.y == 0 || Math.Abs(edge.x) == Math.Abs(edge.y);
        return isStraight ? null : $"edge from {points[corner - 1]} to {point} must be axis-aligned or 45-degree diagonal";
    }

    string? FindOverlap(SegmentConfig segment, int index)
    {
        foreach (var point in segment.GetOccupyGridPoints())
        {
            int other = _board.GetGridPointValue(point);
            if (LevelMisc.IsSegmentIdValidated(other))
                return $"expanded grid point {point} {Describe(other)}";
            _board.SetGridPoint(index, point);
            _covered.Add(point);
        }

        foreach (var point in segment.GetOccupySemiPoints())
        {
            int other = _board.GetSemiPointValue(point);
            if (LevelMisc.IsSegmentIdValidated(other))
                return $"expanded semi-grid cell {point} {Describe(other)}";
            _board.SetSemiPoint(index, point);
        }

        return null;

        string Describe(int other) => other == index
            ? "is occupied more than once by the same segment"
            : Invariant($"overlaps initialSegments[{other}]");
    }

    Result ValidateSprite(SpriteConfig? sprite, string path)
    {
        if (sprite == null)
            return Result.Invalid(path, "must not be null");

        var (position, size) = (sprite.position, sprite.size);
        var end = position + new GridPoint(size, size);
        if (sprite.spriteId < 0)
            return Result.Invalid(path + ".spriteId", Invariant($"must be non-negative, actual={sprite.spriteId}"));
        if (supportedSpriteIds?.Contains(sprite.spriteId) != true)
            return Result.Invalid(path + ".spriteId", Invariant($"not present in bundled SpritesOnLevelSettings, actual={sprite.spriteId}"));
        if (size is < 1 or > LevelDeliveryDataValidator.MaxSpriteSize)
            return Result.Invalid(path + ".size", Invariant($"must be 1..{LevelDeliveryDataValidator.MaxSpriteSize}, actual={size}"));
        if (!_board.IsInBounds(position))
            return Result.Invalid(path + ".position", Invariant($"out of grid bounds: position={position}, grid={level.gridWidth}x{level.gridHeight}"));
        if (!_board.IsInBounds(end))
            return Result.Invalid(path + ".size", Invariant($"sprite bounds [{position}..{end}] exceed grid {level.gridWidth}x{level.gridHeight}"));
        if (!_spritePositions.Add(position))
            return Result.Invalid(path + ".position", $"duplicate sprite id/start position: {position}");

        int hit = _covered.FindIndex(point => point.x >= position.x && point.x <= end.x && point.y >= position.y && point.y <= end.y);
        return hit < 0 ? Result.Valid : Result.Invalid(
            path + ".position",
            Invariant($"expanded grid point {_covered[hit]} from initialSegments[{_board.GetGridPointValue(_covered[hit])}] overlaps sprite closed bounds"));
    }
}
