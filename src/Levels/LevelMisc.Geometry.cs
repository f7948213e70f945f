using System.Numerics;

namespace Levels;

/// <summary>The rules of the puzzle that need no state: geometry here, lives and rewards beside it.</summary>
public static partial class LevelMisc
{
    public const int LevelGridXMax = 1000;

    const float HalfRoot = 0.70710677f;

    public static readonly Vector2 UpRight = new(HalfRoot, HalfRoot);
    public static readonly Vector2 DownRight = new(HalfRoot, -HalfRoot);
    public static readonly Vector2 DownLeft = new(-HalfRoot, -HalfRoot);
    public static readonly Vector2 UpLeft = new(-HalfRoot, HalfRoot);

    public static readonly GridPoint[] Neighbors4 = [GridPoint.Up, GridPoint.Right, GridPoint.Down, GridPoint.Left];

    /// <summary>The step on the board, y growing down.</summary>
    public static GridPoint GetDirectionPoint(ArrowDirection direction) => direction switch
    {
        ArrowDirection.Up => GridPoint.Up,
        ArrowDirection.Right => GridPoint.Right,
        ArrowDirection.Down => GridPoint.Down,
        ArrowDirection.Left => GridPoint.Left,
        ArrowDirection.UpRight => GridPoint.UpRight,
        ArrowDirection.DownRight => GridPoint.DownRight,
        ArrowDirection.UpLeft => GridPoint.UpLeft,
        _ => GridPoint.DownLeft,
    };

    /// <summary>The unit vector in the world, y growing up.</summary>
    public static Vector2 GetDirectionVec(ArrowDirection direction) => direction switch
    {
        ArrowDirection.Up => Vector2.UnitY,
        ArrowDirection.Right => Vector2.UnitX,
        ArrowDirection.Down => -Vector2.UnitY,
        ArrowDirection.Left => -Vector2.UnitX,
        ArrowDirection.DownRight => DownRight,
        ArrowDirection.DownLeft => DownLeft,
        ArrowDirection.UpLeft => UpLeft,
        _ => UpRight,
    };

    /// <summary>Degrees counter-clockwise from up.</summary>
    public static float GetDirectionAngle(ArrowDirection direction) => direction switch
    {
        ArrowDirection.Up => 0,
        ArrowDirection.Right => 270,
        ArrowDirection.Down => 180,
        ArrowDirection.Left => 90,
        ArrowDirection.DownRight => 225,
        ArrowDirection.DownLeft => 135,
        ArrowDirection.UpLeft => 45,
        _ => 315,
    };

    /// <summary>Degrees counter-clockwise from up, to the nearest of the eight directions that has the vector's signs.</summary>
    public static float GetDirectionAngle(Vector2 world) => (Sign(world.X), Sign(world.Y)) switch
    {
        (1, 1) => 315,
        (-1, 1) => 45,
        (_, 1) => 0,
        (1, -1) => 225,
        (-1, -1) => 135,
        (_, -1) => 180,
        (1, _) => 270,
        (-1, _) => 90,
        _ => 0,
    };

    /// <summary>The direction of one straight step to a neighbour; whatever is no such step counts as left.</summary>
    public static ArrowDirection GetDirection(GridPoint from, GridPoint to)
    {
        var step = to - from;
        if (step == GridPoint.Up)
            return ArrowDirection.Up;
        if (step == GridPoint.Right)
            return ArrowDirection.Right;
        return step == GridPoint.Down ? ArrowDirection.Down : ArrowDirection.Left;
    }

    /// <summary>The direction of an edge of any length, diagonals included. An edge without length points up.</summary>
    public static ArrowDirection GetEdgeDirection(GridPoint from, GridPoint to) =>
        (Math.Sign(to.x.CompareTo(from.x)), Math.Sign(to.y.CompareTo(from.y))) switch
        {
            (1, 1) => ArrowDirection.DownRight,
            (1, 0) => ArrowDirection.Right,
            (1, _) => ArrowDirection.UpRight,
            (0, 1) => ArrowDirection.Down,
            (0, _) => ArrowDirection.Up,
            (_, 1) => ArrowDirection.DownLeft,
            (_, 0) => ArrowDirection.Left,
            _ => ArrowDirection.UpLeft,
        };

    public static GridPoint GetNeighbor(GridPoint point, ArrowDirection direction) => point + GetDirectionPoint(direction);

    /// <summary>How many of the four straight neighbours the set holds.</summary>
    public static int GetValidNeighborCount(GridPoint point, IReadOnlySet<GridPoint> points)
    {
        int count = 0;
        foreach (var step in Neighbors4)
            count += points.Contains(point + step) ? 1 : 0;
        return count;
    }

    /// <summary>Without points, the minima stay at the largest integer and the maxima at the smallest.</summary>
    public static void ComputeBounds(IReadOnlyList<GridPoint> points, out int minX, out int minY, out int maxX, out int maxY)
    {
        (minX, minY, maxX, maxY) = (int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);
        for (int i = 0; i < points.Count; i++)
        {
            var point = points[i];
            (minX, minY) = (Math.Min(minX, point.x), Math.Min(minY, point.y));
            (maxX, maxY) = (Math.Max(maxX, point.x), Math.Max(maxY, point.y));
        }
    }

    /// <summary>The half-cell that holds a position between cells.</summary>
    public static GridPoint GetSemiPoint(float x, float y) => new(x, y, true);

    /// <summary>Every cell that the line through these corners passes, in order from the first corner to the last.</summary>
    public static List<GridPoint> GetOccupyFromCornerPts(IReadOnlyList<GridPoint>? points)
    {
        var covered = new List<GridPoint>();
        if (points is not { Count: >= 2 })
            return covered;

        for (int i = 0; i < points.Count - 1; i++)
        {
            var (step, length) = GetEdge(points[i], points[i + 1]);
            var point = points[i];
            covered.Add(point);
            for (int k = 1; k < length; k++)
                covered.Add(point += step);
        }

        covered.Add(points[^1]);
        return covered;
    }

    /// <summary>Every half-cell that the diagonal edges of the line through these corners cross.</summary>
    public static List<GridPoint> GetOccupySemiPointsFromFromCornerPts(IReadOnlyList<GridPoint>? points)
    {
        var crossed = new List<GridPoint>();
        for (int i = 0; i < (points?.Count ?? 0) - 1; i++)
        {
            var (step, length) = GetEdge(points![i], points[i + 1]);
            if (step.x == 0 || step.y == 0)
                continue;

            var point = points[i];
            for (int k = 0; k < length; k++, point += step)
                crossed.Add(GetCrossedSemiPoint(point, step));
        }

        return crossed;
    }

    /// <summary>The half-cell between a cell and its diagonal neighbour.</summary>
    public static GridPoint GetCrossedSemiPoint(GridPoint from, GridPoint step) =>
        new(Math.Min(from.x, from.x + step.x), Math.Min(from.y, from.y + step.y)) { isSemi = true };

    /// <summary>Leaves only the ends and the corners where the direction changes; turning back keeps its corner.</summary>
    public static void RemoveCollinearMidPointsInPlace(List<GridPoint>? points)
    {
        if (points is not { Count: >= 3 })
            return;

        for (int i = points.Count - 1; i > 0; i--)
        {
            if (points[i] == points[i - 1])
                points.RemoveAt(i);
        }

        if (points.Count < 3)
            return;

        int kept = 0;
        for (int i = 0; i < points.Count; i++)
        {
            var point = points[i];
            if (kept >= 2 && GetEdge(points[kept - 2], points[kept - 1]).Step == GetEdge(points[kept - 1], point).Step)
                kept--;
            points[kept++] = point;
        }

        points.RemoveRange(kept, points.Count - kept);
    }

    static (GridPoint Step, int Length) GetEdge(GridPoint from, GridPoint to)
    {
        int dx = to.x - from.x, dy = to.y - from.y;
        return (new GridPoint(Math.Sign(dx), Math.Sign(dy)), Math.Max(Math.Abs(dx), Math.Abs(dy)));
    }

    static int Sign(float value) => value > 0 ? 1 : value < 0 ? -1 : 0;
}
