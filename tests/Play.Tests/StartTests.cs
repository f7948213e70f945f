namespace Play.Tests;

public class StartTests
{
    [Fact]
    public void GameOpensAnswersATouchAndOpensAgain()
    {
        using var player = new Player();
        player.See("title/plain");
        player.Tap("title");
        player.See("title/lit", 1);
        player.Restart();
        player.See("title/plain");
    }
}
