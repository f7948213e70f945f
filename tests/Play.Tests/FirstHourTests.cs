using QXGame;

namespace Play.Tests;

/// <summary>A new player, from the first start on, through the pointer alone.</summary>
public class FirstHourTests
{
    const int LostLevel = 9, QuitLevel = 14, KilledLevel = 21;

    static LevelContext Context => LevelContext.Instance!;

    static MainLineProfile Progress => GameProfile.Instance.MainLineProfile;

    [Fact]
    public void ThirtyLevelsFollowOneAnother()
    {
        using var player = new Player();
        long coins = 0;
        for (int level = 1; level <= 30; level++)
        {
            player.Until(() => LevelContext.Instance?.LevelIndex == level - 1, $"level {level} follows");
            player.WaitForBoard();
            switch (level)
            {
                case LostLevel:
                    LoseAndRestart(player);
                    break;
                case QuitLevel:
                    ComeBack(player, () => player.Restart());
                    break;
                case KilledLevel:
                    ComeBack(player, player.Kill);
                    break;
            }
            player.ClearBoard();
            player.Until(() => GameProfile.Instance.UserProfile.Coins > coins, $"level {level} is paid");
            coins = GameProfile.Instance.UserProfile.Coins;
            Assert.Equal(level, Progress.BestLevel);
        }
    }

    static void LoseAndRestart(Player player)
    {
        player.TapArrow(BoardPlay.FindArrow(true));
        player.LoseLevel();
        Press(player, "LevelFailedPopup/root/content/btn_close");
        Press(player, "LevelRestartPopup/root/img_dialog_base/btn_restart");
        player.WaitForBoard();
        Assert.Equal((0f, Context.MaxLives), (Context.GetProgress(), Context.Lives));
    }

    /// <summary>Goes on in the middle of the level.</summary>
    static void ComeBack(Player player, Action leave)
    {
        player.TapArrow(BoardPlay.FindArrow(true));
        player.Wait(0.5);
        var left = Context.RemainingSegments.Order().ToList();
        leave();
        Press(player, "btn_play");
        player.WaitForBoard();
        Assert.Equal(left, Context.RemainingSegments.Order());
    }

    /// <summary>As soon as it stands still.</summary>
    static void Press(Player player, string button)
    {
        player.See(button);
        player.Wait(0.5);
        player.Tap(button);
    }
}
