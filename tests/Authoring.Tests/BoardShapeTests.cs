/*
 * Checks how board outlines become cells, how the analyzer judges them, how the canvas is resized,
 * and whether generated shapes and cut-outs stay usable. Outlines are written as corner points in
 * text, and Shape turns them into a config on a grid of 10 by 10, where a leading minus marks a
 * line that takes cells away.
 */
using Levels;

namespace Authoring.Tests;

public class BoardShapeTests
{
    /// <summary>
    /// Corners count as cells, so 0 to 9 is ten a side and 100 in all. The hole from 3 to 6 is four
    /// a side, which leaves 84.
    /// </summary>
    const string Square = "0,0 9,0 9,9 0,9";
    const string Hole = "3,3 6,3 6,6 3,6";

    [Theory]
    [InlineData(100, Square)]
    [InlineData(84, Square, "-" + Hole)]
    [InlineData(100, Square, Hole, "-4,4 5,4 5,5 4,5")] // a hole in what two lines cover takes nothing away
    [InlineData(0, "-" + Hole)]
    public void BakingFillsTheOutlines(int cells, params string[] lines)
    {
        var shape = Shape(lines).boardShape;
        shape.Bake();
        Assert.Equal(cells, shape.validatedPts.Count);
        // The baked cells must come row by row, and by x within a row.
        Assert.Equal(shape.validatedPts.OrderBy(cell => cell.y).ThenBy(cell => cell.x), shape.validatedPts);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Empty Lines")]
    [InlineData("Line 0 POINT COUNT < 4", "0,0 5,0 5,5")]
    [InlineData("Line 0 has OUTSIDE POINT", "0,0 10,0 10,5 0,5")]
    [InlineData("Line 0 has overlapping points", "0,0 5,0 5,5 0,5 0,0")]
    [InlineData("Line 0 is not axis aligned", "0,0 5,1 5,5 0,5")]
    [InlineData("No Outer line defined", "-" + Hole)]
    public void TheValidatorNamesTheFault(string message, params string[] lines)
    {
        // The empty message stands for the sound case and swaps in the square. Any text contains
        // an empty string, so there only the verdict is tested.
        var config = Shape(message == "" ? [Square] : lines);
        var analyzer = new DynamicLevelAnalyzer(config, true);
        analyzer.Analyze();
        Assert.Equal(message == "", analyzer.Result.IsValidated);
        Assert.Contains(message, analyzer.Result.GetText());

        // With false as second argument the verdict must be the same but the text empty.
        var quiet = new DynamicLevelAnalyzer(config, false);
        quiet.Analyze();
        Assert.Equal((analyzer.Result.IsValidated, ""), (quiet.Result.IsValidated, quiet.Result.GetText()));
    }

    /// <summary>
    /// The edge from 3,0 to 1,0 runs back over the first edge, from 0,0 to 5,0, though no corner
    /// appears twice.
    /// </summary>
    [Fact]
    public void AnOutlineMayNotTouchItself() =>
        Assert.False(new DynamicLevelAnalyzer(Shape(), false).ValidateDraftLine(Boards.Points("0,0 5,0 5,5 3,5 3,0 1,0 1,5 0,5"), true));

    [Fact]
    public void TheCanvasGrowsAroundItsContentAndShrinksToIt()
    {
        var asset = new DynamicLevelAsset { config = Shape("2,3 7,3 7,8 2,8") };
        // The height of 5 is less than the present 10, so it must come back as 10. The five added
        // columns move the content by two, from x 2 to 4.
        var (width, height) = (15, 5);
        asset.ExpandCanvas(ref width, ref height);
        Assert.Equal((15, 10), (width, height));
        Assert.Equal(new GridPoint(4, 3), asset.config.boardShape.closureLines[0].points[0]);

        asset.CompressCanvas();
        // Content from 2 to 7 covers six cells on each axis. Once the lines are gone there is
        // nothing to fit, and the width must stay 6.
        Assert.Equal((6, 6), (asset.config.boardShape.gridWidth, asset.config.boardShape.gridHeight));
        Assert.Equal(GridPoint.Zero, asset.config.boardShape.closureLines[0].points[0]);

        asset.config.boardShape.RemoveAllLines();
        asset.CompressCanvas();
        Assert.Equal(6, asset.config.boardShape.gridWidth);
    }

    [Fact]
    public void EveryDrawnShapeIsSoundAndNearTheWantedSize()
    {
        foreach (string name in BoardShapes.Names)
        {
            var config = new LevelGenConfig { boardShape = BoardShapes.Make(name, 150) };
            var analyzer = new DynamicLevelAnalyzer(config, true);
            analyzer.Analyze();
            Assert.True(analyzer.Result.IsValidated, name + analyzer.Result.GetText());
            Assert.InRange(config.boardShape.validatedPts.Count, 125, 175);
        }
    }

    /// <summary>Holes that leave thin walls would make boards of stubs.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OpenWorkLeavesRoomForArrowsOnBothSidesAlike(bool onlyTrims)
    {
        // Widths run from 7 to 19 and heights from 10 to 26. As 13 and 17 share no factor, 221
        // seeds already meet each pair of sizes. Fixed seeds make a failure repeatable.
        for (int seed = 1; seed <= 300; seed++)
        {
            var board = BoardShapes.MakeRectangle(7 + seed % 13, 10 + seed % 17);
            var work = new OpenWork(board, new SeededRandom(seed));
            if (onlyTrims)
                work.Trim();
            else
                work.Cut(seed);
            var cells = board.validatedPts.ToHashSet();
            // At least 45 percent of the rectangle must remain and at least eight cells must go:
            // of 7 by 10, between 32 and 62 stay.
            Assert.InRange(cells.Count, 0.45 * board.gridWidth * board.gridHeight, board.gridWidth * board.gridHeight - 8);
            // Each cell needs its mirror image left to right: at width 7, x 1 needs x 5.
            Assert.All(cells, cell => Assert.Contains(new GridPoint(board.gridWidth - 1 - cell.x, cell.y), cells));
            Assert.All(cells, cell => Assert.True(IsInSquare(cell, cells), $"seed {seed} leaves {cell} alone"));
        }
    }

    /// <summary>
    /// Tries the four 2 by 2 blocks that contain the cell, each given by the offset to its first
    /// corner. One complete block is enough; a cell in a wall one cell thick has none.
    /// </summary>
    static bool IsInSquare(GridPoint cell, HashSet<GridPoint> cells) =>
        new[] { GridPoint.Zero, GridPoint.Left, GridPoint.Up, GridPoint.UpLeft }.Any(corner =>
            new[] { GridPoint.Zero, GridPoint.Right, GridPoint.Down, GridPoint.DownRight }.All(step => cells.Contains(cell + corner + step)));

    static LevelGenConfig Shape(params string[] lines) => new()
    {
        boardShape = new BoardShapeConfig
        {
            gridWidth = 10,
            gridHeight = 10,
            closureLines = [.. lines.Select(line => new ClosureLine(Boards.Points(line.TrimStart('-')))
            {
                kind = line.StartsWith('-') ? ClosureLineKind.InnerExclude : ClosureLineKind.Outer,
            })],
        },
    };
}
