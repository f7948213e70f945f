using Levels;

namespace Authoring;

/// <summary>
/// Answers for lists of arrows whether all can leave the board, and how deep they are interlocked.
/// An arrow leaves only when no other lies anywhere between its head and the board's edge.
/// </summary>
public static partial class SolvabilityUtil
{
    [ThreadStatic] static BlockingGraph? _graph;

    static BlockingGraph Graph => _graph ??= new BlockingGraph();

    /// <summary>Whether the arrows, with one more if given, can all leave the inclusive rectangle. Their ids must be computed.</summary>
    public static bool CheckSolvable(List<SegmentConfig>? segments, int minX, int minY, int maxX, int maxY, SegmentConfig? extraSeg = null)
    {
        if (segments is not { Count: > 0 } && extraSeg is null)
            return false;
        foreach (var segment in segments ?? [])
        {
            if (segment?.points is not { Count: >= 2 } || segment.Id < 0)
                return false;
        }
        if (extraSeg is not null && extraSeg.points is not { Count: >= 2 })
            return false;
        return Graph.Build(segments ?? [], extraSeg, minX, minY, maxX, maxY) && Graph.HasRemovalOrder();
    }

    public static bool CheckSolvable(LevelConfig levelConfig) =>
        CheckSolvable(levelConfig.initialSegments, 0, 0, levelConfig.gridWidth - 1, levelConfig.gridHeight - 1);

    /// <summary>
    /// Measures depths within the inclusive rectangle. Only whole cells block here, and an arrow's own body doesn't:
    /// for arrows with diagonals ask <see cref="LevelAnalyzer"/>.
    /// </summary>
    public static DepthAnalysisResult AnalyzeDepth(List<SegmentConfig>? segments, int minX, int minY, int maxX, int maxY)
    {
        var result = new DepthAnalysisResult();
        if (segments is not { Count: > 0 })
            return result;

        var arrows = segments.Where(s => s?.points is { Count: >= 2 }).ToList();
        var cells = new Dictionary<GridPoint, int>();
        foreach (var arrow in arrows)
        {
            result.SegmentInfos[arrow.Id] = new SegmentDepthInfo(arrow.Id) { Length = arrow.GetTotalLength() };
            foreach (var cell in arrow.GetOccupyGridPoints())
                cells[cell] = arrow.Id;
        }

        foreach (var arrow in arrows)
        {
            var info = result.SegmentInfos[arrow.Id];
            var step = LevelMisc.GetDirectionPoint(arrow.Direction);
            for (var at = arrow.points[0] + step; at.x >= minX && at.x <= maxX && at.y >= minY && at.y <= maxY; at += step)
            {
                if (cells.TryGetValue(at, out int met) && met != arrow.Id)
                {
                    info.BlockedBy.Add(met);
                    result.SegmentInfos[met].BlockOthers.Add(arrow.Id);
                }
            }
        }

        TakeInOrder(result);
        Summarise(result);
        return result;
    }

    /// <summary>Fills <paramref name="result"/> with the cells that miss at least one of their four neighbours, in the list's order.</summary>
    public static void FindEdgePoints(HashSet<GridPoint> validSet, List<GridPoint> validList, List<GridPoint> result)
    {
        result.Clear();
        result.AddRange(validList.Where(cell => LevelMisc.GetValidNeighborCount(cell, validSet) < 4));
    }

    /// <summary>Towards the nearest side; of equally near ones left, right, down, up in this order.</summary>
    public static ArrowDirection GetNearestBoundaryDirection(GridPoint center, int minX, int minY, int maxX, int maxY)
    {
        var (left, right) = (center.x - minX, maxX - center.x);
        var (top, bottom) = (center.y - minY, maxY - center.y);
        int nearest = Math.Min(Math.Min(left, right), Math.Min(top, bottom));
        return nearest == left ? ArrowDirection.Left
            : nearest == right ? ArrowDirection.Right
            : nearest == bottom ? ArrowDirection.Down
            : ArrowDirection.Up;
    }

    /// <summary>Towards the side that is nearest to the middle of a path; up for an empty one.</summary>
    public static ArrowDirection GetNearestBoundaryDirection(List<GridPoint>? path, int minX, int minY, int maxX, int maxY) =>
        path is not { Count: > 0 }
            ? ArrowDirection.Up
            : GetNearestBoundaryDirection(new GridPoint(path.Sum(p => p.x) / path.Count, path.Sum(p => p.y) / path.Count), minX, minY, maxX, maxY);

    public static bool HasAvailableNeighbor(GridPoint pt, HashSet<GridPoint> validSet, HashSet<GridPoint> occupied) =>
        LevelMisc.Neighbors4.Any(step => validSet.Contains(pt + step) && !occupied.Contains(pt + step));

    /// <summary>Fills <paramref name="result"/> with the directions, up, right, down, left, whose cell is valid and neither occupied nor used.</summary>
    public static void GetAvailableDirections(GridPoint pt, HashSet<GridPoint> validSet, HashSet<GridPoint> occupied, HashSet<GridPoint> used, List<ArrowDirection> result)
    {
        result.Clear();
        for (var direction = ArrowDirection.Up; direction <= ArrowDirection.Left; direction++)
        {
            var cell = LevelMisc.GetNeighbor(pt, direction);
            if (validSet.Contains(cell) && !occupied.Contains(cell) && !used.Contains(cell))
                result.Add(direction);
        }
    }

    static void TakeInOrder(DepthAnalysisResult result)
    {
        var waiting = result.SegmentInfos.ToDictionary(pair => pair.Key, pair => pair.Value.BlockedBy.Count);
        var free = new Queue<SegmentDepthInfo>(result.SegmentInfos.Values.Where(info => info.BlockedBy.Count == 0));
        int taken = 0;
        result.MinDepth = int.MaxValue;
        while (free.TryDequeue(out var info))
        {
            taken++;
            result.MaxDepth = Math.Max(result.MaxDepth, info.Depth);
            result.MinDepth = Math.Min(result.MinDepth, info.Depth);
            result.DepthDistribution[info.Depth] = result.DepthDistribution.GetValueOrDefault(info.Depth) + 1;
            foreach (int other in info.BlockOthers)
            {
                var blocked = result.SegmentInfos[other];
                blocked.TotalBlockedBy.Add(info.SegmentId);
                blocked.TotalBlockedBy.UnionWith(info.TotalBlockedBy);
                if (--waiting[other] == 0)
                    free.Enqueue(blocked);
            }
        }
        result.IsSolvable = taken == result.SegmentInfos.Count;
    }

    static void Summarise(DepthAnalysisResult result)
    {
        if (result.SegmentInfos.Count > 0)
            (result.AvgDepth, result.DepthStd) = Spread.Of(result.SegmentInfos.Values.Select(info => info.Depth));
    }
}
