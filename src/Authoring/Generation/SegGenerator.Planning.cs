using Levels;

namespace Authoring;

public static partial class SegGenerator
{
    /// <summary>Only so many cells are looked at when a start near an edge or the centre is wanted.</summary>
    const int StartChoices = 64;

    /// <summary>Cuts all free cells into paths, the guiding ones first. The area left is shared among the arrows still wanted.</summary>
    public static void PlanPaths(SegGenContext ctx)
    {
        ctx.PlannedPaths.Clear();
        ctx.PlannedPathIndex = 0;
        var remaining = new CellSet(ctx.ValidatedPts.Where(cell => !ctx.Occupied.Contains(cell)));
        while (remaining.Count > 0)
        {
            int wanted = Math.Max(1, ctx.Config.targetSegmentCount - ctx.PlannedPaths.Count);
            int length = Math.Max(2, remaining.Count / wanted);
            var start = ctx.PlannedPaths.Count < ctx.Config.skeletonCount
                ? PickSkeletonStart(ctx, remaining)
                : PickRandomPoint(remaining, ctx.Rnd);
            remaining.Remove(start);
            ctx.PlannedPaths.Add(GrowPlannedPath(ctx, remaining, start, length));
        }
        MergeShortPaths(ctx);
    }

    public static GridPoint PickSkeletonStart(SegGenContext ctx, CellSet remaining) => ctx.Config.skeletonStyle switch
    {
        SkeletonStyle.CenterOut => PickCenterStart(ctx, remaining),
        SkeletonStyle.EdgeFirst => PickEdgeStart(ctx, remaining),
        _ => PickRandomPoint(remaining, ctx.Rnd),
    };

    /// <summary>The cell (0, 0) for an empty set.</summary>
    public static GridPoint PickRandomPoint(CellSet set, SeededRandom random) =>
        set.Count == 0 ? GridPoint.Zero : set.ElementAt(random.Next(set.Count));

    public static GridPoint PickEdgeStart(SegGenContext ctx, CellSet remaining)
    {
        for (int tries = Math.Min(StartChoices, ctx.EdgePoints.Count); tries > 0; tries--)
        {
            var cell = ctx.EdgePoints[ctx.Rnd.Next(ctx.EdgePoints.Count)];
            if (remaining.Contains(cell))
                return cell;
        }
        return PickEdgePointFromRemaining(remaining, ctx);
    }

    /// <summary>The cell with the fewest free neighbours among the first ones.</summary>
    public static GridPoint PickEdgePointFromRemaining(CellSet remaining, SegGenContext ctx) =>
        PickLowest(remaining, ctx.Rnd, remaining.CountNeighbors);

    /// <summary>The cell nearest to the centre among the first ones, which on a large board lie at its top.</summary>
    public static GridPoint PickCenterStart(SegGenContext ctx, CellSet remaining)
    {
        var (x, y) = ((ctx.MinX + ctx.MaxX) / 2, (ctx.MinY + ctx.MaxY) / 2);
        return PickLowest(remaining, ctx.Rnd, cell => Math.Abs(cell.x - x) + Math.Abs(cell.y - y));
    }

    /// <summary>Always steps to the free cell that has the fewest free neighbours, so that no pockets stay behind; of equal ones straight on.</summary>
    /// <param name="start">No longer in <paramref name="remaining"/>. The other cells of the path are taken out here.</param>
    public static List<GridPoint> GrowPlannedPath(SegGenContext ctx, CellSet remaining, GridPoint start, int targetLen)
    {
        var path = new List<GridPoint> { start };
        var previous = (ArrowDirection)ctx.Rnd.Next(4);
        while (path.Count < targetLen)
        {
            var (best, fewest) = (previous, int.MaxValue);
            for (var direction = ArrowDirection.Up; direction <= ArrowDirection.Left; direction++)
            {
                var cell = LevelMisc.GetNeighbor(path[^1], direction);
                if (!remaining.Contains(cell))
                    continue;
                int onward = remaining.CountNeighbors(cell);
                if (onward < fewest || (onward == fewest && direction == previous))
                    (best, fewest) = (direction, onward);
            }
            if (fewest == int.MaxValue)
                break;

            path.Add(LevelMisc.GetNeighbor(path[^1], best));
            remaining.Remove(path[^1]);
            previous = best;
        }
        return path;
    }

    /// <summary>Joins single cells to a path that ends beside them.</summary>
    public static void MergeShortPaths(SegGenContext ctx)
    {
        var paths = ctx.PlannedPaths;
        var owners = new Dictionary<GridPoint, List<GridPoint>>();
        foreach (var path in paths)
        {
            foreach (var cell in path)
                owners[cell] = path;
        }

        var merged = new HashSet<List<GridPoint>>(ReferenceEqualityComparer.Instance);
        foreach (var path in paths.Where(path => path.Count == 1))
        {
            if (FindEndBeside(path, owners) is { } other)
            {
                var cell = path[0];
                other.Insert(IsAdjacent(cell, other[^1]) ? other.Count : 0, cell);
                owners[cell] = other;
                merged.Add(path);
            }
        }
        paths.RemoveAll(merged.Contains);
    }

    static List<GridPoint>? FindEndBeside(List<GridPoint> single, Dictionary<GridPoint, List<GridPoint>> owners)
    {
        var cell = single[0];
        foreach (var step in LevelMisc.Neighbors4)
        {
            if (owners.TryGetValue(cell + step, out var other) && other != single
                && (IsAdjacent(cell, other[^1]) || IsAdjacent(cell, other[0])))
                return other;
        }
        return null;
    }

    static GridPoint PickLowest(CellSet remaining, SeededRandom random, Func<GridPoint, int> scoreOf)
    {
        var (best, lowest) = (GridPoint.Zero, int.MaxValue);
        foreach (var cell in remaining.Take(StartChoices))
        {
            int score = scoreOf(cell);
            if (score < lowest || (score == lowest && random.Next(3) == 0))
                (best, lowest) = (cell, score);
        }
        return best;
    }
}
