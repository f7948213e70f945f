using Levels;
using QXGame;

namespace Play.Tests;

/// <summary>Levels that the game's makers try out.</summary>
public sealed class TestLevelTests : IDisposable
{
    readonly Player _player = new();

    static LevelContext Context => LevelContext.Instance!;

    static string? PlayedLevel => LevelWorld.Instance.CurrentLevel?.GetAssetAddress();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void ATestLeavesTheMainLineAsItWas()
    {
        _player.GoToLevel(12);
        GameProfile.Instance.RatingProfile.ShowedRating(turnOffRate: true);
        _player.TapArrow(BoardPlay.FindArrow(free: true));
        _player.Step();
        int arrows = Context.RemainingSegments.Count;
        long coins = GameProfile.Instance.UserProfile.Coins;

        LevelTest.Instance.TestLevel = "30";
        LevelTest.Instance.DontLoseLives = true;
        TestDirector.Instance.Enter();
        WaitForLevel("level_30");
        int lives = Context.Lives;
        _player.LoseLife();
        Assert.Equal(lives, Context.Lives);

        _player.WinLevel();
        WaitForLevel("level_12");
        Assert.Equal(arrows, Context.RemainingSegments.Count);
        Assert.Equal(coins, GameProfile.Instance.UserProfile.Coins);
    }

    [Fact]
    public void ALevelFromMemoryIsPlayedAgainAndAgain()
    {
        _player.GoToLevel(3);
        var config = LevelFile.Copy(Context.LevelConfig);
        config.levelId = 9000;
        LevelTest.Instance.SetRuntimeLevel(config);
        TestDirector.Instance.Enter();
        WaitForLevel("preview_level_9000");
        var first = Context;
        GameEvent.LevelFailedRestart.Raise();
        _player.Until(() => LevelContext.Instance is { } next && next != first, "the level begins again");
        WaitForLevel("preview_level_9000");

        LevelTest.Instance.ClearRuntimeLevel(clearSelection: true);
        GameEvent.LevelFailedRestart.Raise();
        _player.See("NotificationPopup");
        WaitForLevel("level_3");
    }

    [Fact]
    public void ALevelThatDoesNotComeLeadsBack()
    {
        _player.GoToLevel(3);
        LevelTest.Instance.TestLevel = "9000";
        TestDirector.Instance.Enter();
        _player.See("NotificationPopup");
        WaitForLevel("level_3");
    }

    [Theory]
    [InlineData("", "测试关卡ID为空")]
    [InlineData("abc", "测试关卡abc不存在")]
    [InlineData("-4", "测试关卡-4不存在")]
    public void WhatIsNoLevelLeavesThePlayerInPeace(string chosen, string reason)
    {
        _player.GoToLevel(3);
        _player.Expect(reason);
        LevelTest.Instance.TestLevel = chosen;
        TestDirector.Instance.Enter();
        _player.Step(2);
        Assert.True(Context.CanPlay);
        Assert.Equal("level_3", PlayedLevel);
    }

    void WaitForLevel(string address)
    {
        _player.Until(() => PlayedLevel == address, $"{address} is played");
        _player.WaitForBoard();
    }
}
