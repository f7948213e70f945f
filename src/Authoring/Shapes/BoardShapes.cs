using Levels;

namespace Authoring;

/// <summary>The boards that aren't plain rectangles, drawn once and made in any size.</summary>
public static class BoardShapes
{
    public const string Rectangle = "rectangle";

    /// <summary>So many columns can be tapped on a phone without zooming in.</summary>
    public const int WidestShape = 22;

    /// <summary>All drawn shapes, the plain rectangle not among them.</summary>
    public static IReadOnlyList<string> Names { get; } = [.. BoardPictures.All.Keys];

    /// <summary>How many cells a shape has as it is drawn, which is how it looks best.</summary>
    public static int CellsOf(string name) => BoardPictures.All[name].Sum(row => row.Count(cell => cell == '#'));

    public static BoardShapeConfig MakeRectangle(int width, int height)
    {
        var shape = new BoardShapeConfig { gridWidth = width, gridHeight = height };
        shape.closureLines.Add(MakeBox(new GridPoint(0, 0), new GridPoint(width - 1, height - 1)));
        shape.Bake();
        return shape;
    }

    /// <summary>Makes a drawn shape in the size whose number of cells comes nearest to the wanted one, but no wider than <see cref="WidestShape"/>.</summary>
    public static BoardShapeConfig Make(string name, int wantedCells)
    {
        string[] picture = BoardPictures.All[name];
        return FromMask(Enumerable.Range(5, WidestShape - 4)
            .Select(width => Scale(picture, width))
            .MinBy(mask => Math.Abs(mask.Cast<bool>().Count(isCell => isCell) - wantedCells))!);
    }

    /// <summary>Cuts a rectangle of cells out, both corners included.</summary>
    public static void CutOut(BoardShapeConfig shape, GridPoint from, GridPoint to)
    {
        var hole = MakeBox(from, to);
        hole.kind = ClosureLineKind.InnerExclude;
        shape.closureLines.Add(hole);
        shape.Bake();
    }

    /// <summary>Whether a rectangle, both corners included, consists of these cells alone.</summary>
    public static bool HoldAll(HashSet<GridPoint> cells, GridPoint from, GridPoint to)
    {
        for (int y = from.y; y <= to.y; y++)
        {
            for (int x = from.x; x <= to.x; x++)
            {
                if (!cells.Contains(new GridPoint(x, y)))
                    return false;
            }
        }
        return true;
    }

    static bool[,] Scale(string[] picture, int width)
    {
        int height = Math.Max(2, (int)Math.Round((double)width * picture.Length / picture[0].Length));
        bool[,] mask = new bool[width, height];
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
                mask[x, y] = picture[Sample(y, height, picture.Length)][Sample(x, width, picture[0].Length)] == '#';
        }
        return mask;
    }

    /// <summary>The place in the picture that a cell takes its colour from; the same from both sides, so that symmetry survives.</summary>
    static int Sample(int place, int cells, int pictureCells) => place * 2 < cells
        ? (place * 2 + 1) * pictureCells / (cells * 2)
        : pictureCells - 1 - Sample(cells - 1 - place, cells, pictureCells);

    /// <summary>
    /// An outline is at least two cells wide, so the shape is the union of all boxes two rows high. Thinner parts fall away,
    /// and the board is cut down to the rest, so that it lies in the middle of the screen.
    /// </summary>
    static BoardShapeConfig FromMask(bool[,] mask)
    {
        var (width, height) = (mask.GetLength(0), mask.GetLength(1));
        var shape = new BoardShapeConfig { gridWidth = width, gridHeight = height };
        for (int y = 0; y + 1 < height; y++)
        {
            int start = 0;
            for (int x = 0; x <= width; x++)
            {
                if (x < width && mask[x, y] && mask[x, y + 1])
                    continue;
                if (x - start >= 2)
                    shape.closureLines.Add(MakeBox(new GridPoint(start, y), new GridPoint(x - 1, y + 1)));
                start = x + 1;
            }
        }
        new DynamicLevelAsset { config = { boardShape = shape } }.CompressCanvas();
        shape.Bake();
        return shape;
    }

    static ClosureLine MakeBox(GridPoint from, GridPoint to) =>
        new([from, new GridPoint(to.x, from.y), to, new GridPoint(from.x, to.y)]);
}
