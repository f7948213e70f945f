using Engine;
using Pelko;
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

    /// <summary>The switch hides entries, and without them the page fits.</summary>
    [Fact]
    public void ADragOverARowOfSettingsScrollsAndATapSwitches()
    {
        using var player = new Player();
        var list = Gallery.Show(player, "SettingsPage").GetAll<ScrollView>()[0];
        var vibration = BasicSettings.Instance.Vibration;
        var row = Player.PlaceOf(player.See("switch_setting_item"));
        player.Drag(row, row with { Y = row.Y + 100 });
        Assert.True(vibration.Get() && list.Offset.Y > 20);
        player.Tap("switch_setting_item");
        player.Step();
        Assert.False(vibration.Get());
        Assert.Equal((false, 0), (list.Enabled, list.Offset.Y));
    }
}
