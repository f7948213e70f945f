using Levels;

namespace Authoring.Tests;

public class SolvabilityTests
{
    [Theory]
    [InlineData(true, "2,0 2,3")]
    [InlineData(false)]
    [InlineData(false, "2,2")]
    [InlineData(true, "1,2 0,2", "3,1 3,3")]
    [InlineData(false, "2,2 1,2", "4,2 5,2")] // heads face each other
    [InlineData(false, "2,3 1,3 1,1 4,1 4,4")] // its own body is in the way
    [InlineData(false, "2,2 1,1 1,6", "3,4 4,3")] // one is met between the cells, the other on a cell
    [InlineData(true, "2,2 1,1 1,5", "3,4 4,3")]
    public void AllArrowsCanLeaveUnlessSomeWaitForEachOther(bool solvable, params string[] arrows) =>
        Assert.Equal(solvable, SolvabilityUtil.CheckSolvable(Boards.Level(7, 7, arrows)));

    [Fact]
    public void AnArrowWithoutHeadMakesTheListUnsolvableAndOneMoreArrowIsJudgedWithIt()
    {
        var headless = new SegmentConfig();
        headless.Init();
        Assert.False(SolvabilityUtil.CheckSolvable([Boards.Arrow("0,0 0,1"), headless], 0, 0, 4, 4));
        Assert.True(SolvabilityUtil.CheckSolvable([], 0, 0, 4, 4, Boards.Arrow("0,0 0,1")));
        Assert.False(SolvabilityUtil.CheckSolvable([Boards.Arrow("2,0 1,0")], 0, 0, 4, 4, Boards.Arrow("3,0 4,0")));
    }

    [Fact]
    public void DepthCountsEveryArrowThatMustLeaveFirst()
    {
        // The first waits for both others, the second for the third.
        var depth = SolvabilityUtil.AnalyzeDepth(Boards.Level(8, 8, "1,2 0,2", "3,4 3,2", "6,4 6,0", "5,6 4,6").initialSegments, 0, 0, 7, 7);
        Assert.True(depth.IsSolvable);
        Assert.Equal([2, 0, 0, 0], depth.SegmentInfos.Values.Select(info => info.Depth));

        depth = SolvabilityUtil.AnalyzeDepth(Boards.Level(8, 8, "1,2 0,2", "3,4 3,2", "4,6 2,6 2,7", "6,7 6,0").initialSegments, 0, 0, 7, 7);
        Assert.Equal([3, 2, 1, 0], depth.SegmentInfos.Values.Select(info => info.Depth));
        Assert.Equal((1.5f, 3, 0), (depth.AvgDepth, depth.MaxDepth, depth.MinDepth));
    }

    [Fact]
    public void ArrowsInACycleHaveNoDepth()
    {
        var depth = SolvabilityUtil.AnalyzeDepth(Boards.Level(7, 7, "2,2 1,2", "4,2 5,2").initialSegments, 0, 0, 6, 6);
        Assert.Equal((false, 0, int.MaxValue, 0), (depth.IsSolvable, depth.MaxDepth, depth.MinDepth, depth.DepthDistribution.Count));
    }

    [Theory]
    [InlineData(2, 1, 9, 9, ArrowDirection.Up)]
    [InlineData(5, 5, 10, 10, ArrowDirection.Left)]
    [InlineData(8, 5, 10, 10, ArrowDirection.Right)]
    [InlineData(5, 9, 10, 10, ArrowDirection.Down)]
    public void TheNearestSide(int x, int y, int maxX, int maxY, ArrowDirection expected) =>
        Assert.Equal(expected, SolvabilityUtil.GetNearestBoundaryDirection(new GridPoint(x, y), 0, 0, maxX, maxY));
}
