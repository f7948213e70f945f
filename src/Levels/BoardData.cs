namespace Levels;

/// <summary>
/// What lies on each cell and half-cell: an arrow's id, <see cref="LevelMisc.EmptyPt"/> where an arrow has left, or
/// <see cref="LevelMisc.InvalidPt"/> where none ever was, which is also the answer outside the board.
/// </summary>
public sealed class BoardData
{
    readonly int[] _grid;
    readonly int[] _semiGrid;

    public int GridWidth { get; }
    public int GridHeight { get; }

    public BoardData(int gridWidth, int gridHeight)
    {
        GridWidth = gridWidth;
        GridHeight = gridHeight;
        _grid = new int[gridWidth * gridHeight];
        _semiGrid = new int[_grid.Length];
        Clear();
    }

    /// <summary>An empty board of the level's size.</summary>
    public BoardData(LevelConfig level) : this(level.gridWidth, level.gridHeight)
    {
    }

    /// <summary>The board with every arrow of the level on it, as it is before the first move.</summary>
    public static BoardData CreateFull(LevelConfig level)
    {
        var board = new BoardData(level);
        foreach (var segment in level.initialSegments)
            board.SetSegment(segment.CalcSegmentId(), segment);
        return board;
    }

    public void Clear()
    {
        Array.Fill(_grid, LevelMisc.InvalidPt);
        Array.Fill(_semiGrid, LevelMisc.InvalidPt);
    }

    public bool IsInBounds(int x, int y) => (uint)x < (uint)GridWidth && (uint)y < (uint)GridHeight;

    public bool IsInBounds(GridPoint point) => IsInBounds(point.x, point.y);

    public int GetGridPointValue(int x, int y) => IsInBounds(x, y) ? _grid[x + y * GridWidth] : LevelMisc.InvalidPt;

    public int GetGridPointValue(GridPoint point) => GetGridPointValue(point.x, point.y);

    public int GetSemiPointValue(GridPoint point) =>
        IsInBounds(point) ? _semiGrid[point.x + point.y * GridWidth] : LevelMisc.InvalidPt;

    /// <summary>Points outside the board are skipped, by all that write here.</summary>
    public void SetPoints(int value, IReadOnlyList<GridPoint>? points) => Fill(_grid, value, points);

    public void SetSemiPoints(int value, IReadOnlyList<GridPoint>? points) => Fill(_semiGrid, value, points);

    public void SetGridPoint(int value, GridPoint point) => Set(_grid, value, point);

    public void SetSemiPoint(int value, GridPoint point) => Set(_semiGrid, value, point);

    /// <summary>Writes a value to all cells and half-cells of an arrow: its id, or empty once it has left.</summary>
    public void SetSegment(int value, SegmentConfig segment)
    {
        SetPoints(value, segment.GetOccupyGridPoints());
        SetSemiPoints(value, segment.GetOccupySemiPoints());
    }

    void Fill(int[] grid, int value, IReadOnlyList<GridPoint>? points)
    {
        for (int i = 0; i < (points?.Count ?? 0); i++)
            Set(grid, value, points![i]);
    }

    void Set(int[] grid, int value, GridPoint point)
    {
        if (IsInBounds(point))
            grid[point.x + point.y * GridWidth] = value;
    }
}
