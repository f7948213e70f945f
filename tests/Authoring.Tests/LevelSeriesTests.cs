using LevelBuilder;
using Levels;

namespace Authoring.Tests;

public class LevelSeriesTests
{
    /// <summary>One of each kind: small, a picture, with cats, with diagonals, daily, loop.</summary>
    [Theory]
    [InlineData("Levels/level_7.json")]
    [InlineData("Levels/level_64.json")]
    [InlineData("Levels/level_87.json")]
    [InlineData("Levels/level_97.json")]
    [InlineData("daily_level_41.json")]
    [InlineData("loop_hard_3.json")]
    public void TheShippedLevelsAreWhatTheBuilderMakes(string file)
    {
        var entry = LevelSeries.Levels.Single(level => level.Path.EndsWith("/" + file));
        var made = LevelMaker.Make(entry.Plan!())!;
        var shipped = LevelStore.Read(Path.Combine(AuthoredAssets.Folder, entry.Path)).Level!;
        Assert.Equal(LevelFile.Write(shipped), LevelFile.Write(made));
    }

    [Fact]
    public void EverythingShippedIsSound() =>
        Assert.Equal(0, CheckCommand.Run(new Arguments(["check", "--assets", AuthoredAssets.Folder])));

    [Fact]
    public void FilesAreReplacedOnlyByBetterOnes()
    {
        string folder = Directory.CreateTempSubdirectory("levels").FullName;
        try
        {
            var entry = LevelSeries.Levels.Single(level => level.Path.EndsWith("/level_9.json"));
            string path = Path.Combine(folder, entry.Path);
            var run = new Arguments(["series", "--assets", folder, "--only", "/level_9.json"]);
            Assert.Equal(0, SeriesCommand.Run(run));
            string made = File.ReadAllText(path);

            File.WriteAllText(path, made[..(made.Length / 2)]);
            Assert.Equal(0, SeriesCommand.Run(run));
            Assert.Equal(made, File.ReadAllText(path));
            Assert.Empty(Directory.GetFiles(folder, "*.part", SearchOption.AllDirectories));

            var better = FindBetter(entry.Plan!(), LevelStore.Read(path).Level!);
            LevelStore.Write(path, better);
            Assert.Equal(0, SeriesCommand.Run(run));
            Assert.Equal(LevelFile.Write(better), LevelFile.Write(LevelStore.Read(path).Level!));

            string order = Path.Combine(folder, LevelSeries.Orders[0].Path);
            string changed = File.ReadAllText(order).Replace("[1,2,", "[2,1,");
            File.WriteAllText(order, changed);
            Assert.Equal(0, SeriesCommand.Run(run));
            Assert.Equal(changed, File.ReadAllText(order));
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    [Theory]
    [InlineData("colours are the same", "0,0 0,3", "1,0 1,3")]
    [InlineData("initialSegments[1].points[1]: out of grid bounds: point=(4, 9), grid=5x5", "0,0 0,3", "4,3 4,9")]
    [InlineData("Seg 2001 UnRemovable", "1,2 0,2", "3,2 4,2")]
    public void TheGateSaysWhatIsWrong(string fault, params string[] arrows) =>
        Assert.Contains(fault, LevelGate.FindFault(Boards.Level(5, 5, arrows)));

    [Fact]
    public void AFaultComesWithoutTheMeasures()
    {
        var level = Boards.Level(5, 5, "0,0 0,3");
        level.initialSegments[0].colorDisplayIndex = 0;
        Assert.EndsWith("Segments Count: 1", LevelGate.FindFault(level));
    }

    [Theory]
    [InlineData(true, "1,4 0,4")] // the cat is the next thing it meets
    [InlineData(true, "7,3 8,3", "6,0 6,3")] // and here once the other one has left
    [InlineData(false, "0,4 1,4", "6,4 6,3", "7,1 8,1")]
    public void NoArrowLooksIntoACat(bool isFault, params string[] arrows)
    {
        var level = Boards.Level(9, 9, arrows);
        level.initialSprites.Add(new SpriteConfig(new GridPoint(2, 2), 2) { spriteId = LevelRecipe.CatId });
        Assert.Equal(isFault, LevelGate.FindFault(level)?.Contains("looks into a cat") == true);
    }

    [Fact]
    public void PicturesComeBackLate()
    {
        var pictures = LevelSeries.Levels.Take(500).Select(level => level.Plan?.Invoke().Shape).Where(BoardShapes.Names.Contains).ToList();
        Assert.InRange(pictures.Count, 80, 125);
        Assert.All(pictures.Index().Skip(20), picture => Assert.DoesNotContain(picture.Item, pictures[(picture.Index - 10)..picture.Index]));
    }

    [Fact]
    public void ColoursThatAreEasilyMixedUpKeepApart()
    {
        var level = LevelMaker.Make(LevelRecipe.PlanOfSize(1, 150, LevelDifficulty.Normal, 5, BoardShapes.Rectangle))!;
        for (int seed = 1; seed <= 30; seed++)
        {
            ArrowPainter.Paint(level, seed);
            Assert.False(ArrowPainter.HasClash(level));
            Assert.InRange(level.initialSegments.Select(arrow => arrow.colorDisplayIndex).Distinct().Count(), 4, 6);
        }
    }

    /// <summary>Seeds beyond those that the builder tried may hold a better layout.</summary>
    static LevelConfig FindBetter(LevelPlan plan, LevelConfig level)
    {
        float rating = LevelMaker.Rate(level, plan);
        return Enumerable.Range(1, 200)
            .Select(i => LevelMaker.Make(plan with { Seed = plan.Seed + i * 1000 })!)
            .First(other => LevelMaker.Rate(other, plan) < rating);
    }
}
