namespace Play.Tests;

public class StartTests
{
    [Fact]
    public void GameOpensAgainOnTheSameFolder()
    {
        using var player = new Player();
        player.Wait(1);
        File.WriteAllText(Path.Combine(player.Folder, "kept"), "");
        player.Restart();
        player.Wait(1);
        Assert.True(File.Exists(Path.Combine(player.Folder, "kept")));
    }
}
