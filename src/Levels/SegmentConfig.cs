using System.Text.Json.Serialization;

namespace Levels;

/// <summary>One arrow, as the corner points of its line.</summary>
public sealed class SegmentConfig
{
    /// <summary>1-based place in the theme's line colours; any other value means a random colour.</summary>
    public int colorDisplayIndex;

    /// <summary>The head first, the tail last.</summary>
    public List<GridPoint> points = [];

    /// <summary>Names the arrow: the cell index of its head, -1 without points. Up to date after <see cref="Init"/>.</summary>
    [JsonIgnore]
    public int Id { get; private set; }

    /// <summary>There may be points between the corners; <see cref="Simplify"/> takes them out.</summary>
    [JsonIgnore]
    public bool IsPointsUnSimplified { get; set; }

    public SegmentConfig()
    {
    }

    /// <summary>Copies the points. The id is set by <see cref="Init"/>, not here.</summary>
    public SegmentConfig(IEnumerable<GridPoint> points, bool isPointsUnSimplified = false)
    {
        this.points = [.. points];
        IsPointsUnSimplified = isPointsUnSimplified;
    }

    [JsonIgnore]
    public ArrowDirection Direction => points is { Count: >= 2 }
        ? LevelMisc.GetEdgeDirection(points[1], points[0])
        : ArrowDirection.Up;

    public void Init() => CalcSegmentId();

    /// <summary>To be called again whenever the head has changed.</summary>
    public int CalcSegmentId() => Id = points is { Count: > 0 } ? points[0].GetGridIdx() : -1;

    /// <summary>All cells that the arrow covers, head first.</summary>
    public List<GridPoint> GetOccupyGridPoints() => LevelMisc.GetOccupyFromCornerPts(points);

    /// <summary>All half-cells that the arrow crosses on diagonal edges.</summary>
    public List<GridPoint> GetOccupySemiPoints() => LevelMisc.GetOccupySemiPointsFromFromCornerPts(points);

    /// <summary>In cells across plus cells down, so a diagonal step counts 2.</summary>
    public int GetTotalLength()
    {
        int length = 0;
        for (int i = 1; i < (points?.Count ?? 0); i++)
        {
            var edge = points![i] - points[i - 1];
            length += Math.Abs(edge.x) + Math.Abs(edge.y);
        }

        return length;
    }

    /// <param name="report">Receives what is wrong.</param>
    public bool IsValid(Action<string>? report = null)
    {
        if (points is { Count: > 1 })
            return true;
        report?.Invoke("线段至少需要2个点");
        return false;
    }

    public void Simplify()
    {
        if (!IsPointsUnSimplified)
            return;
        LevelMisc.RemoveCollinearMidPointsInPlace(points);
        IsPointsUnSimplified = false;
    }
}
