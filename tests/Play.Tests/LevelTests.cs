using Levels;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Whole levels in the running game, played with the pointer alone.</summary>
public class LevelTests
{
    static LevelContext Context => LevelContext.Instance!;

    /// <summary>Small and large ones of each difficulty; 15 and 459 hold a cat.</summary>
    [Theory]
    [InlineData(60, 1, 15, 60, 200, 460)]
    [InlineData(30, 2, 40, 100, 364, 459)]
    public void LevelsFromAllOverTheSeriesAreWon(int frameRate, params int[] numbers)
    {
        foreach (int number in numbers)
        {
            using var player = new Player(frameRate: frameRate);
            player.GoToLevel(number);
            var result = player.WinLevel();
            bool isCatLevel = Context.LevelConfig.IsSaving;
            Assert.Equal((number - 1, true, isCatLevel, isCatLevel ? 1 : -1), (result.LevelIndex, result.IsFullLivesPass, result.IsCatLevel, result.CatId));
        }
    }

    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    public void LostLevelIsPlayedOn(int frameRate)
    {
        using var player = new Player(frameRate: frameRate);
        player.GoToLevel(60);
        int failures = 0;
        GameEvent.LevelFailed.Add(() => failures++);
        GameProfile.Instance.UserProfile.AddCoins(LevelFailedPopup.CoinsContinue);
        player.LoseLevel();
        int arrows = Context.RemainingSegments.Count;
        player.TapArrow(BoardPlay.FindArrow(true));
        Assert.Equal((arrows, 1), (Context.RemainingSegments.Count, failures));

        player.Tap("btn_coin_continue");
        player.Until(static () => Context.Lives == 3 && App.UI.GetUI<LevelFailedPopup>() is null, "play goes on");
        Assert.Equal(3, player.WinLevel().LeftLives);
    }

    /// <summary>At every few frames of loading and entry, then of play, then of the ending.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    public void PlayIsLeftAtAnyMomentAndEnteredAgain(int frameRate)
    {
        using var player = new Player(frameRate: frameRate);
        player.GoToLevel(15);
        for (int frames = 0; frames < 3 * frameRate; frames += frames < 8 ? 1 : frameRate / 6)
        {
            MainLineDirector.Instance.PlayLevelByIndex(14);
            player.Step(frames);
            LeaveAndEnter(player);
            Assert.Equal((Context.MaxLives, 0f), (Context.Lives, Context.GetProgress()));
        }
        for (double seconds = 0; seconds < 1.6; seconds += 0.3)
        {
            player.GoToLevel(2);
            player.ClearBoard();
            player.Wait(seconds);
            LeaveAndEnter(player);
            Assert.Equal(2, Context.LevelIndex);
        }
    }

    /// <summary>Twice, as an impatient player would.</summary>
    static void LeaveAndEnter(Player player)
    {
        for (int i = 0; i < 2; i++)
        {
            GameEvent.BackToHome.Raise();
            player.Step();
            GameplayLauncher.Instance.Launch(PlayContext.MainResume());
        }
        player.Until(static () => LevelWorld.Instance.IsLevelSwitching, "the former level is torn down", 1);
        player.WaitForBoard();
        Assert.Equal(Context.RemainingSegments.Count, LevelWorld.Instance.LevelSegments.Segments.Count);
    }
}
