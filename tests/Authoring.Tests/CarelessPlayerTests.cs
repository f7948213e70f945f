using Levels;

namespace Authoring.Tests;

public class CarelessPlayerTests
{
    /// <summary>All arrows but the last look at it, from a row each. Whoever taps at random hits it at each turn with equal chance.</summary>
    [Theory]
    [InlineData(LevelDifficulty.Normal, 1, 0, 0, "2,0 0,0", "3,0 3,5")] // blocked by the next cell
    [InlineData(LevelDifficulty.Normal, 3, 0, 0, "2,0 0,0", "5,0 5,5")] // as far as he looks
    [InlineData(LevelDifficulty.Normal, 4, 0.5, 0, "2,0 0,0", "6,0 6,5")]
    [InlineData(LevelDifficulty.Normal, 4, 1.5, 0.25, "2,0 0,0", "2,1 0,1", "2,2 0,2", "6,0 6,5")]
    [InlineData(LevelDifficulty.Hard, 4, 1.5, 0, "2,0 0,0", "2,1 0,1", "2,2 0,2", "6,0 6,5")] // has a life more
    public void HeLosesWhereBlockersStandFarAway(LevelDifficulty difficulty, float distance, float bumps, float losses, params string[] arrows)
    {
        var level = Boards.Level(9, 9, arrows);
        level.difficulty = difficulty;
        var player = new CarelessPlayer(level);
        Assert.Equal(distance, player.Distance);
        Assert.Equal(bumps, player.Bumps, 0.15f);
        Assert.Equal(losses, player.Losses, 0.07f);
    }

    /// <summary>The first arrow waits for both others, of which it sees only the nearer one.</summary>
    [Fact]
    public void AnArrowThatHasBumpedWaitsUntilItIsFree()
    {
        var player = new CarelessPlayer(Boards.Level(12, 3, "1,1 0,1", "3,1 3,2", "9,1 9,2"));
        Assert.Equal(1 / 3f, player.Bumps, 0.1f);
    }
}
