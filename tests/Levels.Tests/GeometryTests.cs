using System.Numerics;

namespace Levels.Tests;

public class GeometryTests
{
    [Fact]
    public void PointsAreTheSameWhenXAndYAre()
    {
        var half = new GridPoint(3, 4) { isSemi = true };

        Assert.Equal(new GridPoint(3, 4), half);
        Assert.Equal(new GridPoint(3, 4).GetHashCode(), half.GetHashCode());
        Assert.NotEqual(new GridPoint(4, 3), half);
        Assert.False((half + GridPoint.UpRight).isSemi);
        Assert.Equal((2.5f, -0.5f), new GridPoint(2.7f, -0.2f, true).GetSemiPos());
        Assert.Equal(12007, new GridPoint(7, 12).GetGridIdx());
        Assert.Equal(new GridPoint(7, 12), GridPoint.GetGridPoint(12007));
    }

    [Fact]
    public void AnArrowCoversCellsInOrderAndCrossesHalfCellsOnDiagonals()
    {
        GridPoint[] corners = [new(5, 1), new(5, 3), new(3, 5)];

        Assert.Equal([new(5, 1), new(5, 2), new(5, 3), new(4, 4), new(3, 5)], LevelMisc.GetOccupyFromCornerPts(corners));
        Assert.Equal([new(4, 3), new(3, 4)], LevelMisc.GetOccupySemiPointsFromFromCornerPts(corners));
        Assert.Empty(LevelMisc.GetOccupyFromCornerPts([new(1, 1)]));
        Assert.Empty(LevelMisc.GetOccupyFromCornerPts(null));
    }

    [Theory]
    [InlineData("0,0 0,0 0,2 0,4 2,4", "0,0 0,4 2,4")]
    [InlineData("0,0 0,2 0,1", "0,0 0,2 0,1")]
    [InlineData("1,1 1,1 1,1", "1,1")]
    [InlineData("0,0 1,1 2,2 3,2 4,2 4,1 4,0", "0,0 2,2 4,2 4,0")]
    public void SimplifyingKeepsTheCorners(string before, string after)
    {
        var arrow = new SegmentConfig(Points(before), isPointsUnSimplified: true);
        arrow.Simplify();
        Assert.Equal(Points(after), arrow.points);
    }

    [Fact]
    public void EveryDirectionAgreesWithItselfOnTheBoardAndInTheWorld()
    {
        foreach (var direction in Enum.GetValues<ArrowDirection>())
        {
            var step = LevelMisc.GetDirectionPoint(direction);
            var vector = LevelMisc.GetDirectionVec(direction);
            float turn = LevelMisc.GetDirectionAngle(direction) * MathF.PI / 180;

            Assert.Equal(direction, LevelMisc.GetEdgeDirection(new(4, 4), new GridPoint(4, 4) + 3 * step));
            Assert.Equal(LevelMisc.GetDirectionAngle(direction), LevelMisc.GetDirectionAngle(vector));
            Assert.True(Vector2.Distance(vector, new(-MathF.Sin(turn), MathF.Cos(turn))) < 1e-5f);
            Assert.True(Vector2.Distance(vector, Vector2.Normalize(new(step.x, -step.y))) < 1e-5f);
        }

        Assert.Equal(ArrowDirection.Up, LevelMisc.GetEdgeDirection(new(4, 4), new(4, 4)));
    }

    static IEnumerable<GridPoint> Points(string text) => Boards.Points(text);
}
