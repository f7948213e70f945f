using Levels;

namespace Authoring;

public enum ClosureLineKind
{
    Outer,
    InnerExclude,
}

/// <summary>A closed polygon with straight edges that adds cells to a board, or cuts them out. Its outline belongs to it.</summary>
public sealed class ClosureLine
{
    /// <summary>The cell index of the first corner, -1 without corners. Up to date after <see cref="Init"/>.</summary>
    public int Id;

    /// <summary>The last corner is joined to the first, which isn't repeated.</summary>
    public List<GridPoint> points = [];

    public ClosureLineKind kind = ClosureLineKind.Outer;

    public ClosureLine()
    {
    }

    public ClosureLine(List<GridPoint> points) => this.points = [.. points];

    public void Init() => CalcLineId();

    public int CalcLineId() => Id = points.Count > 0 ? points[0].GetGridIdx() : -1;

    /// <summary>The points along the outline. An edge that isn't straight goes across first, then down.</summary>
    public List<GridPoint> GetOccupyGridPoints(bool closed)
    {
        var covered = new List<GridPoint>();
        if (points.Count < 2)
            return covered;

        for (int i = 1; i < points.Count; i++)
            AddBend(covered, points[i - 1], points[i]);
        covered.Add(points[^1]);
        if (closed)
        {
            var closing = new List<GridPoint>();
            AddBend(closing, points[^1], points[0]);
            covered.AddRange(closing.Skip(1));
        }
        return covered;
    }

    public bool IsPointInside(GridPoint p, bool includeBoundary)
    {
        if (IsPointOnBoundary(p))
            return includeBoundary;

        int crossed = 0;
        foreach (var (a, b) in Edges())
        {
            if (a.x == b.x && p.x < a.x && p.y >= Math.Min(a.y, b.y) && p.y < Math.Max(a.y, b.y))
                crossed++;
        }
        return crossed % 2 == 1;
    }

    public bool IsPointOnBoundary(GridPoint p)
    {
        foreach (var (a, b) in Edges())
        {
            if (a.x == b.x && p.x == a.x && p.y >= Math.Min(a.y, b.y) && p.y <= Math.Max(a.y, b.y))
                return true;
            if (a.y == b.y && p.y == a.y && p.x >= Math.Min(a.x, b.x) && p.x <= Math.Max(a.x, b.x))
                return true;
        }
        return false;
    }

    IEnumerable<(GridPoint From, GridPoint To)> Edges()
    {
        for (int i = 0; i < points.Count; i++)
            yield return (points[i], points[(i + 1) % points.Count]);
    }

    static void AddBend(List<GridPoint> covered, GridPoint from, GridPoint to)
    {
        for (int x = from.x; x != to.x; x += Math.Sign(to.x - from.x))
            covered.Add(new GridPoint(x, from.y));
        for (int y = from.y; y != to.y; y += Math.Sign(to.y - from.y))
            covered.Add(new GridPoint(to.x, y));
    }
}
