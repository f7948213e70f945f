using QXGame;

namespace Play.Tests;

public class GalleryTests
{
    [Fact]
    public void EveryPageOpensInBothThemesAndDirections()
    {
        using var player = new Player();
        foreach (var page in Gallery.Pages.Keys)
        {
            Gallery.Show(player, page, Theme.Dark, "ar").DestroyNow();
            Gallery.Show(player, page, Theme.Light).DestroyNow();
        }
    }

    [Fact]
    public void WidgetsAnswerTaps()
    {
        using var player = new Player();
        Gallery.Show(player, "Navigation");
        player.Tap("item_3");
        Assert.Equal("3", Player.Read("shown"));
    }
}
