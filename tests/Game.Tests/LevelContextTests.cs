using Levels;
using QXGame;

namespace Game.Tests;

public sealed class LevelContextTests : IDisposable
{
    readonly BareGame _game = new();

    public LevelContextTests() => _game.LoadSettings();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("0", 0)]
    [InlineData("35", 35)]
    [InlineData("-5", 20)]
    [InlineData("many", 20)]
    [InlineData(null, 20)]
    public void CoinsForWinningAreFixedWhenFirstAskedFor(string? extra, long coins)
    {
        var config = RemoteConfigsManager.Instance.GetConfig<CoinConfig>();
        config.coinreward_hard_lv_count = 20;
        Play(extra is null ? null : new() { [LevelMisc.ExtraRewardCoinsKey] = extra });
        Assert.Equal(coins, LevelMisc.GetSettleRewardCoins());
        config.coinreward_hard_lv_count = 99;
        Assert.Equal(coins, LevelMisc.GetSettleRewardCoins());

        LevelContext.Release();
        Assert.Equal(config.coinreward_lv_count, LevelMisc.GetSettleRewardCoins());
    }

    [Theory]
    [InlineData("daily", "dailychal", "dailychalcoin", "dailychalrevive")]
    [InlineData("Daily", "MainStage", "MainStage", "MainStage")]
    public void AdvertisementsKnowTheDailyChallenge(string extra, string afterwards, string coins, string revive)
    {
        Play(new() { [LevelMisc.ExtraSettleAdSceneKey] = extra });
        Assert.Equal(
            [afterwards, coins, revive],
            [LevelMisc.GetSettleInterstitialScene().sceneName, LevelMisc.GetSettleRewardedScene().sceneName, LevelMisc.GetReviveRewardedScene().sceneName]);
    }

    [Fact]
    public void ChangesAreToldAndLivesFollowTheOptions()
    {
        var context = Play(null, 2);
        List<string> told = [];
        GameEvent.UpdateInGameLivesCount.Add(lives => told.Add($"lives {lives}"));
        GameEvent.LevelSegmentRemove.Add(id => told.Add($"left {id} from {context.BoardData.GetGridPointValue(2, 1)}"));
        GameEvent.LevelUpdateBlockedSegments.Add((id, isBlocked) => told.Add($"blocked {id} {isBlocked}"));
        for (int i = 0; i < 3; i++)
            context.LostLife();
        context.AddLife();
        context.SetSegmentBlocked(1002, true);
        context.RemoveSegmentFromRemaining(1002);
        context.RemoveSegmentFromRemaining(1002);
        Assert.Equal(
            ["lives 1", "lives 0", "lives 0", "lives 3", "blocked 1002 True", "left 1002 from 1002", "blocked 1002 False"], told);
    }

    [Fact]
    public void TailUncoversItsWayOutAndCoversOnlyItsOwnCellsComingHome()
    {
        var context = Play(null);
        var trail = new TailTrail(context.GetSegmentConfig(1002)!, context);
        Assert.Empty(trail.GetUncovered(0, 0).ToArray());
        Assert.Equal([4002, 3002], trail.GetUncovered(0, 1.5f).ToArray());
        Assert.Equal([2002, 1002, 2], trail.GetUncovered(1.5f, 9).ToArray());
        Assert.Equal([1002, 2002], trail.GetCovered(9, 1.5f).ToArray().Order());
    }

    static LevelContext Play(Dictionary<string, string>? extra, int lives = 0)
    {
        var level = new LevelConfig { levelId = 1, difficulty = LevelDifficulty.Hard, initialSegments = [new([new(2, 1), new(2, 4)])] };
        return LevelContext.Create(level, "", new PlayOptions { Extra = extra, OverrideMaxLives = lives });
    }
}
