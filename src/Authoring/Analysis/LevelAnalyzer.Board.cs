using Levels;

namespace Authoring;

public sealed partial class LevelAnalyzer
{
    // A cell and a half-cell of the same numbers are equal, so each kind has a table of its own.
    readonly Dictionary<GridPoint, PointInfo> _pointInfos = [];
    readonly Dictionary<GridPoint, PointInfo> _semiPointInfos = [];

    /// <summary>Who lies on a cell or half-cell, in the order they were registered; an arrow that crosses itself is there twice.</summary>
    public sealed class PointInfo(GridPoint point)
    {
        public GridPoint Point = point;
        public List<int> OccupySegIds = [];

        public int Id => Point.GetGridIdx();
    }

    public bool IsInsideBoard(GridPoint point) => _levelConfig.InBounds(point.x, point.y);

    /// <summary>A cat covers one cell more on each side than its size says.</summary>
    public bool IsInsideSprites(GridPoint point) => _levelConfig.initialSprites.Exists(sprite =>
        point.x >= sprite.position.x && point.x <= sprite.position.x + sprite.size
        && point.y >= sprite.position.y && point.y <= sprite.position.y + sprite.size);

    public bool IsSegmentInBoard(SegmentConfig segment) => segment.points.TrueForAll(IsInsideBoard);

    public bool IsSegmentCrossSprites(SegmentConfig segment) => segment.GetOccupyGridPoints().Exists(IsInsideSprites);

    /// <summary>Reports the first edge that is neither straight nor exactly diagonal.</summary>
    public bool IsSegmentEightDirectional(SegmentConfig segment)
    {
        for (int i = 1; i < segment.points.Count; i++)
        {
            if (!IsLegalNeighbours(segment.points[i - 1], segment.points[i], out string reason))
            {
                Log($"Seg {segment.Id} {reason}");
                return false;
            }
        }
        return true;
    }

    public static bool IsLegalNeighbours(GridPoint from, GridPoint to, out string reason)
    {
        var edge = to - from;
        reason = edge == GridPoint.Zero ? "has overlapping points"
            : edge.x == 0 || edge.y == 0 || Math.Abs(edge.x) == Math.Abs(edge.y) ? ""
            : "is not eight directional";
        return reason == "";
    }

    /// <summary>Whether a draft neither crosses itself nor one of the level's arrows. Pending arrows aren't looked at.</summary>
    public bool CheckDraftOccupyBoard(SegmentConfig draft) =>
        IsFree(draft, segment => segment.GetOccupyGridPoints()) && IsFree(draft, segment => segment.GetOccupySemiPoints());

    /// <summary>Takes all cells and half-cells, also those that are taken already.</summary>
    /// <returns>Whether all were free.</returns>
    public bool OccupyBoardBySegment(SegmentConfig segment)
    {
        bool allFree = true;
        foreach (var point in segment.GetOccupyGridPoints())
            allFree &= OccupyBoardAtPoint(segment.Id, point);
        foreach (var point in segment.GetOccupySemiPoints())
            allFree &= OccupyBoardBySemiPoint(segment.Id, point);
        return allFree;
    }

    public bool OccupyBoardAtPoint(int segId, GridPoint point) => Occupy(_pointInfos, segId, point);

    public bool OccupyBoardBySemiPoint(int segId, GridPoint semiPoint) => Occupy(_semiPointInfos, segId, semiPoint);

    /// <returns>The ids of the arrows there, or null.</returns>
    public List<int>? GetSegAtPoint(GridPoint point) => _pointInfos.GetValueOrDefault(point)?.OccupySegIds;

    /// <inheritdoc cref="GetSegAtPoint"/>
    public List<int>? GetSegAtSemiPoint(GridPoint point) => _semiPointInfos.GetValueOrDefault(point)?.OccupySegIds;

    bool IsFree(SegmentConfig draft, Func<SegmentConfig, List<GridPoint>> cellsOf)
    {
        var cells = cellsOf(draft);
        var own = cells.ToHashSet();
        return own.Count == cells.Count && !_levelConfig.initialSegments.Exists(other => cellsOf(other).Exists(own.Contains));
    }

    static bool Occupy(Dictionary<GridPoint, PointInfo> infos, int segId, GridPoint point)
    {
        if (!infos.TryGetValue(point, out var info))
            infos[point] = info = new PointInfo(point);
        info.OccupySegIds.Add(segId);
        return info.OccupySegIds.Count == 1;
    }
}
