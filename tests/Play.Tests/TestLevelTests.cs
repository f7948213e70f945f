using Levels;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Levels that the game's makers try out.</summary>
public sealed class TestLevelTests : IDisposable
{
    readonly Player _player = new();

    static LevelContext Context => LevelContext.Instance!;

    static string? PlayedLevel => LevelWorld.Instance.CurrentLevel?.GetAssetAddress();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void ATestLeavesNoTrace()
    {
        _player.GoToLevel(25);
        GameProfile.Instance.UserProfile.AddCoins(1000);
        _player.TapArrow(BoardPlay.FindArrow(free: true));
        _player.Wait(30);
        var before = Measure();

        LevelTest.Instance.TestLevel = "36";
        LevelTest.Instance.DontLoseLives = true;
        TestDirector.Instance.Enter();
        WaitForLevel("level_36");
        _player.See("TutorialView");
        int lives = Context.Lives;
        _player.LoseLife();
        Assert.Equal(lives, Context.Lives);
        App.UI.OpenSync<GetHintPopup>();
        _player.Wait(1);
        _player.Tap("btn_coin");
        _player.Until(static () => App.UI.GetUI<GetHintPopup>() is null, "the hint is given");
        _player.Wait(2);

        _player.WinLevel();
        WaitForLevel("level_25");
        Assert.Equal(before, Measure());

        static (int Arrows, long Coins, int Seconds, string Progress, int Ratings) Measure() => (
            Context.RemainingSegments.Count, GameProfile.Instance.UserProfile.Coins, LevelCounts.Instance.TotalSeconds,
            GameProfile.Instance.ToString(), GameProfile.Instance.RatingProfile.RatedCount);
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
