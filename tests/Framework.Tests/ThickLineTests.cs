/*
 * Checks the pieces that thick lines are built from: strokes of LineRendererThickLine, and
 * straights, corners and a tail of MeshThickLine. Each test sets points on a line and then counts
 * or measures its child nodes by name through Pieces. Strokes no longer needed go to
 * LinePieceFactory, where other lines take them from. The expected numbers follow from the
 * geometry of the points.
 */
using System.Numerics;
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class ThickLineTests : TestGame
{
    /// <summary>
    /// The pieces come from the authored assets, so the stage is restarted on that folder before a
    /// test begins.
    /// </summary>
    public ThickLineTests() => Restart(Stage.Settings with { Folders = Stage.Settings.Folders with { Assets = AuthoredAssets.Folder } });

    [Theory]
    [InlineData(0.2f, 1, 0)]
    [InlineData(0.2f, 2, 1)]
    [InlineData(0.2f, 3, 8)]
    [InlineData(0.2f, 4, 15)]
    [InlineData(0.2f, 5, 16)]
    [InlineData(0.019f, 5, 4)]
    public void StrokesRoundTheRightAnglesOfAThickLine(float thickness, int points, int strokes)
    {
        var line = new Node("line").Add<LineRendererThickLine>();
        line.SetThicknessAndCornerRadius(thickness, 0);
        line.SetPosition(new Vector2[] { new(0, 0), new(2, 0), new(2, 2), new(0, 2), new(-1, 3) }.AsSpan(0, points));
        Assert.Equal(strokes, Pieces(line, "Stroke").Length);
    }

    [Fact]
    public void SpareStrokesServeTheNextLine()
    {
        LineRendererThickLine first = new Node("first").Add<LineRendererThickLine>(), second = new Node("second").Add<LineRendererThickLine>();
        Vector2[] points = [.. Enumerable.Range(0, 10).Select(static x => new Vector2(x, 0))];
        first.Node.LocalPosition = new Vector3(5, 5, 0);
        first.SetPosition(points);
        first.SetPosition(points.AsSpan(0, 3));
        var spare = LinePieceFactory.Instance[LinePiece.Stroke];
        // Ten points in a row need 9 strokes and three need 2, so 7 are spare.
        Assert.Equal(7, spare.Count);

        second.SetColor(Color.Black);
        second.SetPosition(points.AsSpan(0, 3));
        // The second line takes its 2 strokes from the spare ones.
        Assert.Equal(5, spare.Count);
        var stroke = Pieces(second, "Stroke")[0].Get<LineRenderer>()!;
        // A stroke used again must take the new colour and lose the offset of (5, 5) from the
        // first line: its end is at (1, 0) in the world.
        Assert.Equal((Color.Black, Vector2.UnitX), (stroke.Color, stroke.Node.PointToWorld(stroke.Points[1])));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(45, 1)]
    [InlineData(90, 2)]
    [InlineData(-90, 2)]
    [InlineData(135, 3)]
    [InlineData(180, 4)]
    public void MeshLineTurnsOnEighthsOfADisc(float turn, int corners)
    {
        var line = new Node("line").Add<MeshThickLine>();
        // The last leg leaves the origin at the given angle to the first, which runs along the x
        // axis.
        line.SetPosition([new(-3, 0), default, 3 * Direction(turn)]);
        Assert.Equal((2, corners, 1), (Pieces(line, "Straight").Length, Pieces(line, "Corner").Length, Pieces(line, "Tail").Length));
        line.Clear();
        Assert.Empty(line.Node.Children);
    }

    /// <summary>The circle of the bend has radius 1 and its centre at (-1, 1); a leg of half that length leaves half of the second half.</summary>
    [Fact]
    public void ShortLastLegEndsOnTheBend()
    {
        var line = new Node("line").Add<MeshThickLine>();
        // The outer radius is 2, and half the thickness of 2 is taken off for the middle of the
        // line, which gives radius 1.
        line.SetThicknessAndCornerRadius(2, 2);
        line.SetPosition([new(-3, 0), default, new(0, 0.5f)]);
        var tail = Pieces(line, "Tail")[0].Position;
        // The bend runs from -90 to 0 degrees around the centre. Its second half begins at -45,
        // and half of that is left out, so it ends at -22.5.
        var expected = new Vector2(-1, 1) + Direction(-22.5f);
        Assert.Equal((expected.X, expected.Y), (tail.X, tail.Y), (a, b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 1e-5f);
        // The bend uses up the last leg, so its straight piece has no length.
        Assert.Equal(0, Pieces(line, "Straight")[1].LocalScale.X, 1e-5f);

        // Changes of 0.005 are too small to count, and the thickness stays 2.
        line.SetThicknessAndCornerRadius(2.005f, 1.995f);
        Assert.Equal(2, line.GetThickness());
    }

    /// <summary>Between two bends each gets half of the leg, which leaves the first one a radius of 3 where 4 was wanted.</summary>
    [Fact]
    public void WideBendsAreRoundInsideToo()
    {
        var line = new Node("line").Add<MeshThickLine>();
        // The wanted radius is 4.5 - 0.5 = 4, but the leg between the bends is 6 long and gives
        // each just 3.
        line.SetThicknessAndCornerRadius(1, 4.5f);
        line.SetPosition([new(-9, 0), default, new(0, 6), new(9, 6)]);
        // Each of the two bends is drawn as one stroke here, in place of corner pieces.
        Assert.Equal((2, 0), (Pieces(line, "Stroke").Length, Pieces(line, "Corner").Length));
        var bend = Pieces(line, "Stroke")[0].Get<LineRenderer>()!.Points;
        Assert.All(bend.ToArray(), static point => Assert.Equal(3, Vector2.Distance(point, new Vector2(-3, 3)), 1e-4f));
        // The bend must meet its legs without a gap: 3 before the corner at (-3, 0) and 3 after it
        // at (0, 3).
        Assert.True(Vector2.Distance(new Vector2(-3, 0), bend[0]) + Vector2.Distance(new Vector2(0, 3), bend[^1]) < 1e-4f);
    }

    /// <summary>
    /// Looks at direct children alone and keeps their order, so index 0 is the first piece of that
    /// name.
    /// </summary>
    static Node[] Pieces(ThickLine line, string name) => [.. line.Node.Children.Where(piece => piece.Name == name)];

    static Vector2 Direction(float degrees) => new(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees)));
}
