using Engine;
using QXGame;

namespace Play.Tests;

/// <summary>What designers and those who film the game change on the board with the workbench.</summary>
public class BoardLookTests
{
    const string PresetKey = "QXGame.UAPreset.Data";

    static readonly Color _orange = Color.Parse("#FF8000"), _red = Color.Parse("#FF0000");

    static ThemeManager Themes => ThemeManager.Instance;

    static Color Ground => LevelWorld.Instance.LevelBackground.levelCamera.Background;

    [Fact]
    public void TheBoardShowsEveryChangeAtOnce()
    {
        using var player = new Player();
        player.GoToLevel(3);
        var options = ConsoleOption.Of(new ExperienceDebug()).ToDictionary(static option => option.Name);
        var arrow = LevelWorld.Instance.LevelSegments.Segments.Values.First();
        options["ArrowLineWidth"].Write(0.4f);
        options["DotSize"].Write(0.3f);
        options["HintFixedColor"].Write(_red);
        Assert.Equal((0.4f, 0.3f, _red), (arrow.view.LineWidth, LevelWorld.Instance.GridBoard.restingDots.dotSize, Themes.GetHintColor()));
    }

    [Fact]
    public void APresetBringsItsWholeLookBackAfterARestart()
    {
        using var player = new Player();
        player.GoToLevel(3);
        player.SavePicture(Path.Combine(player.Folder, "sky.png"));
        var tab = new UADebug { PresetName = "A", BackgroundColor = _red };
        tab.SavePreset();
        (tab.PresetName, tab.BackgroundColor, tab.LineColor0, tab.LineMaterialSetIndex) = (" A ", _orange, _red, 1);
        (tab.DefaultGapBetweenBoardAndScreen, tab.BackgroundTextureFile) = (50, "sky.png");
        tab.SavePreset();
        Assert.Equal("A", tab.PresetList);

        player.Restart();
        player.See("btn_play");
        tab = new UADebug { LineColor1 = _red, PresetName = "B" };
        Assert.Throws<RefusalException>(tab.LoadPreset);
        tab.PresetName = "A";
        tab.LoadPreset();
        player.See("LevelWorld/camera/picture");
        player.Tap("btn_play");
        player.WaitForBoard();
        Assert.Equal((_orange, _red, 1, 50f), (Ground, tab.LineColor0, tab.LineMaterialSetIndex, tab.DefaultGapBetweenBoardAndScreen));
        Assert.Equal(Themes.ActivePalette.lineColors[1], tab.LineColor1);

        tab.DeletePreset();
        Assert.Equal(("", "A"), (tab.PresetList, UAPresetStorage.GetLastPresetName()));
    }

    [Fact]
    public void APresetLeavesColoursAloneThatItsPaletteDidNotHave()
    {
        using var player = new Player();
        player.GoToLevel(3);
        var whole = Themes.ActivePalette.lineColors;
        Themes.ActivePalette.lineColors = whole[..5];
        var tab = new UADebug { PresetName = "A" };
        tab.SavePreset();
        Assert.True(UAPresetStorage.TryLoad("A", out var preset));
        Assert.Equal(["", "", ""], preset.LineColors[5..]);
        Themes.ActivePalette.lineColors = whole;
        tab.LoadPreset();
        Assert.Equal(whole, Themes.GetLineColors());
    }

    [Fact]
    public void DamagedPresetsArePutAsideBeforeNewOnesAreKept()
    {
        using var player = new Player();
        player.GoToLevel(3);
        const string Damaged = """{"Presets":[{"presetName":"A","backgr""";
        Preferences.Set(PresetKey, Damaged);
        var tab = new UADebug { PresetName = "B" };
        tab.SavePreset();
        Assert.Equal(("B", Damaged), (tab.PresetList, Preferences.GetString(UAPresetStorage.DamagedDataKey)));
    }

    [Fact]
    public void AFileThatIsNoPictureChangesNothing()
    {
        using var player = new Player();
        player.GoToLevel(3);
        File.WriteAllText(Path.Combine(player.Folder, "words.png"), "no picture");
        var tab = new UADebug { BackgroundTextureFile = "words.png" };
        Assert.Throws<RefusalException>(tab.LevelBackgroundTexture);
        Assert.True(Themes.UsesPaletteBackground);
    }
}
