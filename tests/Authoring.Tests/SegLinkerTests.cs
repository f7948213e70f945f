using Levels;

namespace Authoring.Tests;

public class SegLinkerTests
{
    [Theory]
    [InlineData("0,1", "4,1", -1, "0,1 4,1")]
    [InlineData("0,0", "0,0", -1, null)]
    [InlineData("2,4", "4,4", -1, "4,4 2,4", "1,4 0,4")] // a head at the start would face the other arrow
    public void TheShortestWay(string start, string end, int corners, string? expected, params string[] arrows)
    {
        var link = Link(start, end, corners, arrows);
        Assert.Equal(expected is null ? null : Boards.Points(expected), link?.points);
    }

    [Fact]
    public void AnExactNumberOfCorners()
    {
        Assert.Contains(Link("0,0", "3,2", 1)!.points[1], Boards.Points("3,0 0,2"));
        for (int corners = 1; corners < 6; corners++)
            Assert.Equal(corners + 2, Link("0,0", "3,2", corners)!.points.Count);
        Assert.Equal(3, Link("0,0", "3,2", 0)!.points.Count);
    }

    [Theory]
    [InlineData(10, "10 11 9 12 8")]
    [InlineData(0, "0 1")]
    public void ThenNumbersNearIt(int wanted, string tried) =>
        Assert.Equal(tried, string.Join(' ', SegLinker.CornersToTry(wanted, 20).Select(attempt => attempt.Corners)));

    static SegmentConfig? Link(string start, string end, int corners, params string[] arrows) => SegLinker.FindLink(
        Boards.Level(5, 5, arrows).initialSegments, 5, 5,
        new SegLinkConfig { Start = Boards.Points(start)[0], End = Boards.Points(end)[0], CornerNum = corners }, 20, new SeededRandom(1));
}
