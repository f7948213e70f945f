using System.Numerics;
using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

public class WorkbenchTests
{
    /// <summary>A row of each kind, declared out of order.</summary>
    sealed class Sample : QxDebugItemBase
    {
        float _size = 0.5f;

        public override QxDebugTab Tab => QxDebugTab.DebugDoc;

        public override string PageDescription => "Everything";

        [QxDebugOption("2.Second", 1, "Size in full")]
        public string Full => $"{_size:0.0}";

        [QxDebugOption("1.First", 2, "Size", Min = 0, Max = 2)]
        public ref float Size => ref _size;

        [QxDebugOption("1.First", 1, "Hinted", Hint = "0-5")]
        public int Hinted { get; set; }

        [QxDebugOption("3.Third", 1, "Switch")]
        public bool Switch { get; set; }

        [QxDebugOption("3.Third", 2, "Text")]
        public string Words { get; set; } = "";

        [QxDebugOption("3.Third", 3, "Colour")]
        public Color? Paint { get; set; }

        [QxDebugOption("3.Third", 4, "Fails")]
        public void Fail() => throw new InvalidOperationException("It broke");

        [QxDebugOption("3.Third", 5, "Doubles the size")]
        public void Double() => _size *= 2;
    }

    [Fact]
    public void RowsAreInOrderAndWhatIsWrittenShowsInAllOfThem()
    {
        using var player = new Player();
        var sample = Open(player);
        Assert.Equal(
            ["0.页面说明", "PageDescription", "1.First", "Hinted", "Size", "2.Second", "Full", "3.Third", "Words", "Paint", "Default", "Tab"],
            Player.Find("list/content")!.Children.Skip(1)
                .Select(static node => node.Get<ConsoleRow>() is null ? node.Get<Text>()!.Value : node.Name)
                .Where(static name => name is not ("Switch" or "Fail" or "Double")));

        player.Write("Size/field", "50");
        Assert.Equal((2, "2", "2.0"), (sample.Size, Read("Size/field"), Player.Read("Full/value")));
        player.Write("Hinted/field", "30");
        Assert.Equal(30, sample.Hinted);
        player.Write("Hinted/field", "many");
        Assert.Equal("30", Read("Hinted/field"));
        player.Tap("Hinted/field");
        player.Type("4");
        player.Press(Key.Tab);
        player.Type("1.5");
        player.Press(Key.Enter);
        Assert.Equal((4, 1.5f), (sample.Hinted, sample.Size));

        player.Write("Size/field", "0.5");
        for (int i = 0; i < 5; i++)
            player.Tap("Size/more");
        Assert.Equal("1", Read("Size/field"));
        player.Tap("Double");
        Assert.Equal("2", Read("Size/field"));

        player.Tap("Switch/switch");
        player.Write("Words/field", "关 <color>");
        player.Write("Paint/field", "f80");
        Assert.Equal((true, "关 <color>", "FF8800"), (sample.Switch, sample.Words, Read("Paint/field")));
        player.Write("Paint/field", "xyz");
        Assert.Equal("FF8800", Read("Paint/field"));
    }

    [Fact]
    public void AnOptionThatFailsSaysSoInItsRowAndTheOthersGoOn()
    {
        using var player = new Player();
        Open(player);
        player.Expect("[Workbench] 3.Third / Fails: InvalidOperationException: It broke");
        player.Tap("Fail");
        player.Tap("Double");
        player.Wait(1);
        Assert.Equal("1", Read("Size/field"));
        Assert.Contains("It broke", Player.Read("Fail/label"));
        player.Expect("[Workbench] 1.First / Hinted: OverflowException");
        player.Write("Hinted/field", "99999999999");
        Assert.Equal("0", Read("Hinted/field"));
    }

    [Fact]
    public void AHeldStepGoesOnAndADragFromAFieldScrolls()
    {
        using var player = new Player();
        var sample = Open(player);
        player.Hold("Hinted/more");
        Assert.InRange(sample.Hinted, 3, 6);
        player.Tap("tabs/Camera");
        var field = Player.PlaceOf(Player.Find("CameraMoveDamp/field")!);
        player.Drag(field, field + new Vector2(0, 400));
        player.Wait(1);
        Assert.True(Player.PlaceOf(Player.Find("CameraMoveDamp/field")!).Y > field.Y + 300);
        Assert.False(Player.Find("CameraMoveDamp/field")!.Get<TextField>()!.IsEdited);
    }

    [Fact]
    public void ARowThatIsHeldStaysOverTheGameUntilItIsHeldAgain()
    {
        using var player = new Player();
        var sample = Open(player);
        player.Hold("Double/label");
        Assert.Equal(0.5f, sample.Size);
        player.Press(Key.Escape);
        Assert.Null(Player.Find("Workbench/panel"));
        player.Tap("pins/Double");
        Assert.Equal(1, sample.Size);
        var place = Player.PlaceOf(Player.Find("pins/Double")!);
        player.Drag(place, place - new Vector2(0, 600));
        Assert.InRange(Player.PlaceOf(Player.Find("pins/Double")!).Y, place.Y - 600, place.Y - 560);
        player.Hold("pins/Double/label");
        Assert.Null(Player.Find("pins/Double"));
        player.Tap("Workbench/entry");
        player.Tap("content/Double");
        Assert.Equal(2, sample.Size);
    }

    [Fact]
    public void PlayersFindItOnlyBehindTwelveQuickTapsOnTheVersion()
    {
        using var player = new Player();
        player.GoToLevel(3);
        App.UI.OpenSync<SettingsView>();
        for (int i = 0; i < 11; i++)
            player.Tap("btn_cheating");
        Assert.Null(Scene.Find("Workbench"));
        player.Tap("btn_cheating");
        player.See("Workbench/panel");
    }

    [Fact]
    public void EscapeLeavesTheFieldThenTheWorkbenchAndOnlyThenTheLevel()
    {
        using var player = new Player();
        Open(player);
        player.Tap("Words/field");
        player.Press(Key.Escape);
        Assert.NotNull(Player.Find("Workbench/panel"));
        player.Press(Key.Escape);
        Assert.Null(Player.Find("Workbench/panel"));
        Assert.Null(Player.Find("MainPageView"));
        player.Press(Key.Escape);
        player.See("MainPageView");
    }

    [Fact]
    public void AFilmedLevelCanBeginAnewAndShowsALogo()
    {
        using var player = new Player();
        player.GoToLevel(3);
        player.SavePicture(Path.Combine(player.Folder, "logo.png"));
        File.WriteAllText(Path.Combine(player.Folder, "words.png"), "no picture");
        var view = App.UI.OpenSync<DebugView>()!;
        Assert.True(view.ApplyCustomLogo("logo.png"));
        Assert.Equal(1080, Player.Find("raw_logo")!.Rect!.Width);
        QxDebugVars.CustomLogoFileName = QxDebugVars.CustomCatVideoFileName = "words.png";
        Assert.Throws<RefusalException>(new UADebug().ApplyCustomLogo);
        Assert.Throws<RefusalException>(new UADebug().ApplyCustomIdleVideo);
        Assert.False(Player.Find("raw_logo")!.Get<RawImage>()!.Enabled);

        player.LoseLife();
        view.UseLevelRestartButton(true);
        player.Tap("btn_level_restart");
        player.WaitForBoard();
        Assert.Equal((2, 3), (LevelContext.Instance!.LevelIndex, LevelContext.Instance.Lives));
        player.Press(Key.Escape);
        player.See("MainPageView");
    }

    [Fact]
    public void WhatIsToBeTriedAtAStartIsKeptForIt()
    {
        using var player = new Player();
        player.WaitForStart();
        var cache = Directory.CreateDirectory(ResKitUtil.GetPackageSandboxRoot("GamePlay"));
        (QxDebugVars.ClearPackageCache, QxDebugVars.SkipAds, QxDebugVars.MainLineSequenceId) = (true, true, "  ");
        PelkoSettings.Instance.DebugMode.Set(true);
        player.Restart();
        player.See("Workbench/panel");
        player.WaitForStart();
        Assert.Equal((false, false, "  "), (QxDebugVars.ClearPackageCache, QxDebugVars.SkipAds, QxDebugVars.MainLineSequenceId));
        Assert.False(Directory.Exists(cache.FullName));
        Assert.NotNull(GlobalSettings.Instance.GetLevelMapConfig());
    }

    static Sample Open(Player player)
    {
        player.GoToLevel(3);
        Assert.Null(Scene.Find("Workbench"));
        QxDebug.ShowPanel();
        player.Step();
        Assert.Equal("Choose a tab to see its options", Player.Read("list/content/Heading"));
        var sample = new Sample();
        QxDebug.Container.RegisterTab(sample);
        player.Tap("tabs/DebugDoc");
        return sample;
    }

    static string Read(string field) => Player.Find(field)!.Get<TextField>()!.Value;
}
