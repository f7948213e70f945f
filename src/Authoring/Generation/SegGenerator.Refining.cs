using Levels;

namespace Authoring;

public static partial class SegGenerator
{
    const int FlipPasses = 10;

    /// <summary>Turns arrows towards the wanted depth, then fills the cells still free.</summary>
    public static void StepRefine(SegGenContext ctx)
    {
        int flips = OptimizeDirections(ctx);

        int absorbed = 0;
        while (AbsorbFreeCells(ctx) is > 0 and var count)
            absorbed += count;
        int added = CreateFallbackSegments(ctx);
        ctx.CurrentStep = GenerationStep.Refine;
        ctx.Log?.Invoke($"[V2] Refine: dirFlips={flips}, absorbed={absorbed}, shortSegments={added}, finalUnoccupied={ctx.GetUnoccupiedCount()}");
    }

    /// <summary>Turns arrows end for end as long as that brings the mean depth nearer to the target.</summary>
    /// <returns>How many were turned.</returns>
    public static int OptimizeDirections(SegGenContext ctx)
    {
        var (flips, triedInVain) = (0, 0);
        float depth = SolvabilityUtil.MeanDepth(ctx) ?? 0;
        foreach (var segment in Enumerable.Repeat(ctx.Segments, FlipPasses).SelectMany(pass => pass))
        {
            if (depth == ctx.Config.targetAvgDepth || triedInVain == ctx.Segments.Count)
                break;
            triedInVain++;
            if (ctx.FixedSegIds.Contains(segment.Id))
                continue;

            Reverse(segment);
            if (SolvabilityUtil.MeanDepth(ctx) is { } turned && OffTarget(ctx, turned) < OffTarget(ctx, depth))
            {
                ctx.MapCells(segment);
                (depth, triedInVain) = (turned, 1);
                flips++;
            }
            else
            {
                Reverse(segment);
            }
        }
        return flips;
    }

    /// <summary>Lengthens an arrow that ends beside a free cell. At a head, that may turn the arrow's direction.</summary>
    public static bool TryAbsorbToNeighbor(SegGenContext ctx, GridPoint pt)
    {
        foreach (var step in LevelMisc.Neighbors4)
        {
            if (!ctx.Point2SegId.TryGetValue(pt + step, out int id) || ctx.FixedSegIds.Contains(id))
                continue;
            var segment = ctx.Segments.Find(segment => segment.Id == id);
            if (segment is null)
                continue;
            if (IsAdjacent(pt, segment.points[0]) && TryInsert(ctx, segment, 0, pt))
                return true;
            if (IsAdjacent(pt, segment.points[^1]) && TryInsert(ctx, segment, segment.points.Count, pt))
                return true;
        }
        return false;
    }

    /// <summary>Makes new arrows of the free cells, as long as there are two or more.</summary>
    /// <returns>How many were added.</returns>
    public static int CreateFallbackSegments(SegGenContext ctx)
    {
        int added = 0;
        var free = new CellSet(ctx.ValidatedPts.Where(cell => !ctx.Occupied.Contains(cell)));
        while (free.Count > 1)
        {
            var start = PickRandomPoint(free, ctx.Rnd);
            free.Remove(start);
            var path = GrowPlannedPath(ctx, free, start, free.Count + 1);
            if (TryPlacePlannedPath(ctx, path, false))
            {
                added++;
                continue;
            }
            // The start is given up, so that this ends.
            foreach (var cell in path.Skip(1))
                free.Add(cell);
        }
        return added;
    }

    /// <summary>Joins arrows where one runs into the other's tail the way that tail moves.</summary>
    public static void StepMergeConsecutive(SegGenContext ctx)
    {
        int merged = 0;
        while (MergeOnePair(ctx))
            merged++;
        ctx.CurrentStep = GenerationStep.MergeConsecutive;
        ctx.Log?.Invoke($"[V2] MergeConsecutive: merged={merged}, segments={ctx.Segments.Count}");
    }

    static int AbsorbFreeCells(SegGenContext ctx)
    {
        int absorbed = 0;
        foreach (var cell in ctx.ValidatedPts)
        {
            if (!ctx.Occupied.Contains(cell) && TryAbsorbToNeighbor(ctx, cell))
                absorbed++;
        }
        return absorbed;
    }

    internal static void Reverse(SegmentConfig segment)
    {
        segment.points.Reverse();
        segment.Init();
    }

    static bool TryInsert(SegGenContext ctx, SegmentConfig segment, int place, GridPoint cell)
    {
        segment.points.Insert(place, cell);
        segment.Init();
        if (SolvabilityUtil.CheckSolvable(ctx))
        {
            ctx.Occupied.Add(cell);
            ctx.MapCells(segment);
            return true;
        }
        segment.points.RemoveAt(place);
        segment.Init();
        return false;
    }

    static bool MergeOnePair(SegGenContext ctx)
    {
        for (int i = ctx.Segments.Count - 1; i >= 0; i--)
        {
            var front = ctx.Segments[i];
            if (ctx.FixedSegIds.Contains(front.Id))
                continue;
            var moves = LevelMisc.GetDirection(front.points[^1], front.points[^2]);
            for (int j = ctx.Segments.Count - 1; j >= 0; j--)
            {
                var behind = ctx.Segments[j];
                if (j != i && IsAdjacent(behind.points[0], front.points[^1]) && behind.Direction == moves
                    && !ctx.FixedSegIds.Contains(behind.Id) && TryJoin(ctx, front, j))
                    return true;
            }
        }
        return false;
    }

    static bool TryJoin(SegGenContext ctx, SegmentConfig front, int behindIndex)
    {
        var behind = ctx.Segments[behindIndex];
        int length = front.points.Count;
        front.points.AddRange(behind.points);
        ctx.Segments.RemoveAt(behindIndex);
        if (!SolvabilityUtil.CheckSolvable(ctx))
        {
            front.points.RemoveRange(length, behind.points.Count);
            ctx.Segments.Insert(behindIndex, behind);
            return false;
        }

        ctx.MapCells(front);
        if (ctx.SkeletonIds.Remove(behind.Id))
        {
            ctx.ForgetSkeleton(behind.Id);
            if (ctx.SkeletonIds.Add(front.Id))
                ctx.Skeletons.Add(new SkeletonInfo(front.Id, [.. front.points], front.Direction));
        }
        return true;
    }
}
