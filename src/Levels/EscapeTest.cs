namespace Levels;

/// <summary>Whether an arrow can leave and, if not, which arrow it meets first and where.</summary>
/// <param name="BlockerId">-1 when nothing blocks.</param>
/// <param name="BlockPoint">A cell or a half-cell.</param>
public readonly record struct EscapeResult(bool Removable, int BlockerId, GridPoint BlockPoint)
{
    public static readonly EscapeResult Free = new(true, -1, GridPoint.Zero);

    /// <summary>The answer for an arrow that doesn't exist: it can't leave, and nothing blocks it.</summary>
    public static readonly EscapeResult Unknown = new(false, -1, GridPoint.Zero);
}

public static class EscapeTest
{
    /// <summary>Tests an arrow's way out. Its own body blocks it as any other arrow does.</summary>
    public static EscapeResult Check(SegmentConfig segment, BoardData board) =>
        CheckIsRemovableByDirectionAndStart(segment.Direction, segment.points[0], board);

    /// <summary>Takes free arrows off the full board until none is free. The order doesn't matter, as an arrow that leaves closes no way.</summary>
    /// <returns>An arrow that can never leave, so that nobody can win the level; null when all can.</returns>
    public static SegmentConfig? FindStuckArrow(LevelConfig level)
    {
        var board = BoardData.CreateFull(level);
        var left = level.initialSegments.ToList();
        while (left.RemoveAll(Leaves) > 0)
        {
        }
        return left.FirstOrDefault();

        bool Leaves(SegmentConfig segment)
        {
            bool isFree = Check(segment, board).Removable;
            if (isFree)
                board.SetSegment(LevelMisc.EmptyPt, segment);
            return isFree;
        }
    }

    /// <summary>Walks from the head to the edge of the board. The half-cell of a step that leaves the board doesn't count.</summary>
    public static EscapeResult CheckIsRemovableByDirectionAndStart(ArrowDirection direction, GridPoint head, BoardData board)
    {
        var offset = LevelMisc.GetDirectionPoint(direction);
        bool isDiagonal = offset.x != 0 && offset.y != 0;
        for (var point = head + offset; board.IsInBounds(point); point += offset)
        {
            if (isDiagonal)
            {
                var crossed = LevelMisc.GetCrossedSemiPoint(point - offset, offset);
                int crossing = board.GetSemiPointValue(crossed);
                if (LevelMisc.IsSegmentIdValidated(crossing))
                    return new EscapeResult(false, crossing, crossed);
            }

            int value = board.GetGridPointValue(point);
            if (LevelMisc.IsSegmentIdValidated(value))
                return new EscapeResult(false, value, point);
        }

        return EscapeResult.Free;
    }
}
