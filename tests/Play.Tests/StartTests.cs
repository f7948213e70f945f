using QXGame;

namespace Play.Tests;

public class StartTests
{
    [Fact]
    public void GameOpensAnswersATouchAndGoesOnAfterOpeningAgain()
    {
        using var player = new Player();
        player.WaitForBoard();
        int arrows = LevelContext.Instance!.RemainingSegments.Count;
        player.TapArrow(BoardPlay.FindArrow(true));
        player.Restart();
        player.WaitForBoard();
        Assert.Equal(arrows - 1, LevelContext.Instance!.RemainingSegments.Count);
    }
}
