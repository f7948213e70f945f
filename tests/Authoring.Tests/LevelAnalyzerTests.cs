using Levels;

namespace Authoring.Tests;

public class LevelAnalyzerTests
{
    [Fact]
    public void ASoundLevelIsMeasured()
    {
        var result = Analyse(Boards.Level(8, 8, "1,2 0,2", "3,4 3,2", "4,6 2,6 2,7"));
        Assert.True(result.IsValidated);
        Assert.Equal((5, 6, 3), (result.Width, result.Height, result.SegCount));
        Assert.Equal((2, 1f), (result.MaxDepth, result.AvgDepth));
        Assert.Equal(0.816f, result.DepthStd, 0.001f);
        Assert.Equal(new() { [0] = 1, [1] = 1, [2] = 1 }, result.DepthDistribution);
        Assert.Contains("Max Depth : 2\nAvg Depth : 1.00\nDepth Std : 0.82\nDepth Distribution:\n  Depth 0 : 1\n", result.GetText());
        Assert.Contains("Max Length : 3\n", result.GetText());
    }

    [Theory]
    [InlineData("Empty Segments\nlevel is not REMOVABLE\n")]
    [InlineData("Seg 1001 POINT COUNT < 2", "1,1")]
    [InlineData("Seg 3009 has OUTSIDE POINT", "9,3 5,3")]
    [InlineData("Seg 1 has overlapping points", "1,0 1,0 1,2")]
    [InlineData("Seg 0 is not eight directional", "0,0 2,1")]
    [InlineData("Seg 1000 INTERSECT self or others", "0,0 1,1", "0,1 1,0")]
    [InlineData("Seg 5 INTERSECT self or others", "5,0 5,3", "5,0 6,0")] // two with one head
    [InlineData("Seg 5005 has POINT INSIDE Animals Areas", "5,5 7,5")] // on the far edge of the cat
    [InlineData("Seg 3002 UnRemovable,unlocked by:3002,\n", "2,3 1,3 1,1 4,1 4,4")]
    public void AFaultIsNamed(string message, params string[] arrows)
    {
        var level = Boards.Level(8, 8, arrows);
        level.initialSprites.Add(new SpriteConfig(new GridPoint(3, 5), 2) { spriteId = 1 });
        var result = Analyse(level);
        Assert.Contains(message, result.GetText());
        Assert.False(result.IsValidated);
    }

    [Fact]
    public void AStuckArrowIsNoDisagreement()
    {
        var result = Analyse(Boards.Level(8, 8, "2,3 1,3 1,1 4,1 4,4", "7,7 7,5"));
        Assert.DoesNotContain("ERROR", result.GetText());
        Assert.Equal([3002], result.UnRemovableSegIds);
        Assert.False(result.IsSegmentOk(3002));
    }

    [Fact]
    public void ABadBoardOrCatEndsTheAnalysis()
    {
        Assert.Equal("Invalidate Size : 0x10\n", Analyse(Boards.Level(0, 10, "0,0 0,1")).GetText());

        var level = Boards.Level(8, 8, "0,0 0,1");
        level.initialSprites.AddRange([new SpriteConfig(new GridPoint(1, 1), 1), new SpriteConfig(new GridPoint(5, 5), 1)]);
        Assert.EndsWith("Sprite 1001 Is Empty\nSprite 5005 Is Empty\n", Analyse(level).GetText());
    }

    [Fact]
    public void ColoursMatterOnlyForAFinishedLevel()
    {
        var level = Boards.Level(8, 8, "0,0 0,1");
        level.initialSegments[0].colorDisplayIndex = 0;
        Assert.True(Analyse(level).SegmentColorInvalidated);

        var analyzer = new LevelAnalyzer(level, false);
        analyzer.Analyze(true);
        Assert.True(analyzer.Result.IsValidated);
        Assert.Equal("", analyzer.Result.GetText());
    }

    [Fact]
    public void PendingArrowsAreJudgedWithTheLevelAndBlamedAlone()
    {
        var analyzer = new LevelAnalyzer(Boards.Level(8, 8, "3,3 1,3"), false);
        analyzer.AddPendingSegments([Boards.Arrow("6,0 6,5"), Boards.Arrow("2,1 2,4")]);
        analyzer.Analyze(true);
        Assert.Equal([1002], analyzer.Result.InValidatedSegIds);
        Assert.False(analyzer.Result.SegmentsInvalidated);
        Assert.Equal((1, 0, -1), (analyzer.GetSegDepth(3003), analyzer.GetSegDepth(6), analyzer.GetSegDepth(77)));

        Assert.False(analyzer.ValidateDraftSegment(Boards.Points("2,2 2,5")));
        Assert.True(analyzer.ValidateDraftSegment(Boards.Points("6,0 6,5")));
    }

    static LevelAnalyzeResult Analyse(LevelConfig level) => LevelAnalyzer.Measure(level, true);
}
