namespace Levels.Tests;

public class LevelFileTests
{
    const string Text = """
        {"levelId":7,"description":"两只猫 <1>","difficulty":2,"gridWidth":6,"gridHeight":8,"initialSegments":[{"colorDisplayIndex":3,"points":[{"x":2,"y":1,"isSemi":false},{"x":2,"y":4,"isSemi":false}]}],"initialSprites":[{"position":{"x":3,"y":3,"isSemi":false},"size":2,"spriteId":1}]}
        """;

    [Fact]
    public void AFileReadsAndWritesWithoutLoss()
    {
        var level = LevelFile.Parse(Text);
        level.GetAllSegmentIds();

        Assert.Equal(LevelDifficulty.SuperHard, level.difficulty);
        Assert.Equal(new GridPoint(2, 4), level.initialSegments[0].points[1]);
        Assert.Equal(Text, LevelFile.Write(level));
        Assert.Equal(0, LevelFile.Copy(level).initialSegments[0].Id);
        Assert.Equal(1002, level.initialSegments[0].Id);
    }

    [Fact]
    public void MissingKeysKeepTheirDefaultsAndUnknownOnesAreSkipped()
    {
        var level = LevelFile.Parse("""{"levelId":"5","author":{"name":"x"},"initialSprites":[{}]}""");

        Assert.Equal((5, 10, 10), (level.levelId, level.gridWidth, level.gridHeight));
        Assert.Empty(level.initialSegments);
        Assert.Equal(-1, level.initialSprites[0].spriteId);
    }

    [Fact]
    public void TheTightBoundsHoldArrowsAndCats()
    {
        var level = Boards.Level(10, 10, "3,2 3,4");
        level.initialSprites = [new SpriteConfig(new(5, 5), 2)];

        level.GetCompressSize(out int x, out int y, out int width, out int height);

        Assert.Equal((3, 2, 5, 6), (x, y, width, height));
        Assert.Equal(8, new SegmentConfig(Boards.Points("6,6 4,4 4,0")).GetTotalLength());
    }
}
