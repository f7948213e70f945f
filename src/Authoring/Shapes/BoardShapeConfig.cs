using Levels;

namespace Authoring;

/// <summary>A board of any form: outlines, and the cells that they enclose once <see cref="Bake"/> has run.</summary>
public sealed class BoardShapeConfig
{
    public int gridWidth;
    public int gridHeight;
    public List<ClosureLine> closureLines = [];

    /// <summary>The cells to be filled, row by row from the top left. A generator's random choices run over this order.</summary>
    public List<GridPoint> validatedPts = [];

    /// <summary>A cell belongs to the board when more outer lines than cut-outs hold it, outlines included.</summary>
    public void Bake()
    {
        validatedPts.Clear();
        var outers = GetOuters();
        if (outers.Count == 0)
            return;
        GetOutersArea(outers, out var origin, out var size);
        validatedPts.AddRange(GetAllValidPoints(outers, origin, size));
    }

    public List<ClosureLine> GetOuters() => closureLines.FindAll(line => line.kind == ClosureLineKind.Outer);

    /// <summary>The box around all corners of these lines.</summary>
    public void GetOutersArea(List<ClosureLine> outers, out GridPoint origin, out GridPoint size)
    {
        LevelMisc.ComputeBounds([.. outers.SelectMany(line => line.points)], out int minX, out int minY, out int maxX, out int maxY);
        origin = new GridPoint(minX, minY);
        size = new GridPoint(maxX - minX + 1, maxY - minY + 1);
    }

    /// <summary>The set keeps the order row by row.</summary>
    public HashSet<GridPoint> GetAllValidPoints(List<ClosureLine> outers, GridPoint origin, GridPoint size)
    {
        var cutOuts = closureLines.FindAll(line => line.kind == ClosureLineKind.InnerExclude);
        var cells = new HashSet<GridPoint>();
        for (int y = origin.y; y < origin.y + size.y; y++)
        {
            for (int x = origin.x; x < origin.x + size.x; x++)
            {
                var cell = new GridPoint(x, y);
                if (outers.Count(line => line.IsPointInside(cell, true)) > cutOuts.Count(line => line.IsPointInside(cell, true)))
                    cells.Add(cell);
            }
        }
        return cells;
    }

    public bool ContainsPoint(GridPoint point) => validatedPts.Contains(point);

    /// <summary>The cells baked before stay.</summary>
    public void RemoveAllLines() => closureLines.Clear();
}
