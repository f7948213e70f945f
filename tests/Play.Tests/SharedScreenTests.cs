using Engine;
using Pelko.UI;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>What all screens rely on: themes, buttons, the toast and the cover.</summary>
public class SharedScreenTests
{
    const string Widgets = """
        <Node name="widgets">
          <Node name="image"> <Rect/> <Image/> <ThemeImage themeSo="Themes/Ink"/> </Node>
          <Node name="text"> <Rect/> <Text color="#010203"/> <ThemeText/> </Node>
        </Node>
        """;

    static readonly Color _darkInk = Color.Parse("#FBF0E2"), _lightInk = Color.Parse("#30232A");

    static ThemeManager Themes => ThemeManager.Instance;

    static ThemeModeConfig Mode => RemoteConfigsManager.Instance.GetConfig<ThemeModeConfig>();

    [Fact]
    public void ThePlayersThemeCountsWhileChoosingIsAllowed()
    {
        using var player = Start();
        int changes = 0;
        GameEvent.ThemeChanged.Add(() => changes++);
        Assert.Equal(Theme.Dark, Themes.CurrentTheme);

        Mode.default_thememode = "LIGHT";
        UpdateRemote();
        UpdateRemote();
        Assert.Equal((Theme.Light, 1), (Themes.CurrentTheme, changes));

        Mode.default_thememode = "dark";
        Themes.SwitchTheme(Theme.Dark);
        Themes.SwitchTheme(Theme.Light);
        Mode.enable = false;
        UpdateRemote();
        Themes.SwitchTheme(Theme.Light);
        Assert.Equal(Theme.Dark, Themes.CurrentTheme);
        Mode.enable = true;
        UpdateRemote();
        Assert.Equal(Theme.Light, Themes.CurrentTheme);

        player.Restart();
        player.Step();
        Assert.Equal(Color.Parse("#EFE6D7"), Player.Find("LaunchView")!.Get<Image>()!.Color);
        player.WaitForStart();
        Assert.Equal(Theme.Light, Themes.CurrentTheme);

        App.LocalStorage.SetData(ThemeManager.ThemeIndexKey, 7);
        player.Restart();
        player.WaitForStart();
        Assert.Equal(Theme.Dark, Themes.CurrentTheme);
    }

    [Fact]
    public void ThemedWidgetsFollowTheTheme()
    {
        using var player = Start();
        var widgets = Template.Parse(Widgets, "widgets").Instantiate();
        var image = widgets.Find<Image>("image")!;
        Assert.Equal(_darkInk, image.Color);
        Themes.CurrentTheme = Theme.Light;
        Assert.Equal(_lightInk, image.Color);
        Assert.Equal(Color.Parse("#010203"), widgets.Find<Text>("text")!.Color);
        widgets.Destroy();
        Themes.CurrentTheme = Theme.Dark;
        Assert.Equal(_lightInk, image.Color);
    }

    [Fact]
    public void PalettesAndColoursOutOfRangeAreHarmless()
    {
        using var player = Start();
        Themes.ActiveThemeSuit.levelColorPaletteIndex = [1, 0, 1];
        Themes.ColorPaletteIndex = 7;
        Assert.Same(ThemeManager.Setting.colorPalettes[1], Themes.ActivePalette);
        Themes.ColorPaletteIndex = 1;
        Assert.Same(ThemeManager.Setting.colorPalettes[0], Themes.ActivePalette);
        Assert.Equal(Color.White, Themes.GetLineColorByIndex(99));

        Themes.SetCustomLineColor(99, _lightInk);
        Assert.Same(Themes.ActivePalette.lineColors, Themes.GetLineColors());
        Themes.SetCustomLineColor(0, _lightInk);
        Assert.Equal(_lightInk, Themes.GetLineColorByIndex(0));
        Assert.Equal(Themes.ActivePalette.lineColors[1], Themes.GetLineColorByIndex(1));
        Themes.ResetCustomLineColors();

        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().segment_head_color = true;
        Assert.Same(Themes.ActivePalette.headColors, Themes.GetHeadColors());
        Themes.ActivePalette.headColors = [_lightInk];
        Assert.Same(Themes.ActivePalette.lineColors, Themes.GetHeadColors());
    }

    [Fact]
    public void APictureLiesBehindTheBoardUntilAColourDoes()
    {
        using var player = Start();
        var camera = LevelWorld.Instance.LevelBackground.levelCamera;
        var file = Path.Combine(player.Folder, "picture.png");
        player.Expect($"{file} can't be read");
        Themes.SetCustomBackgroundImage(file);
        Themes.ApplyBackground();
        player.Wait(0.2);
        Assert.Null(camera.Node.Find("picture"));

        player.SavePicture(file);
        Themes.ApplyBackground();
        player.Until(() => camera.Node.Find("picture") is not null, "the picture is read");
        player.Step();
        Assert.Equal(camera.View.Width, camera.Node.Find<SpriteRenderer>("picture")!.Size.X);
        Assert.False(Themes.UsesPaletteBackground);
        var ground = Player.Find("bar/fade")!.Get<Image>()!;
        Assert.False(ground.Enabled);

        Themes.SetCustomBackgroundColor(_lightInk);
        Themes.ApplyBackground();
        player.Step();
        Assert.Null(camera.Node.Find("picture"));
        Assert.Equal((_lightInk, _lightInk), (camera.Background, Themes.GetBackgroundColor()));
        Assert.Equal((true, _lightInk), (ground.Enabled, ground.Color));
    }

    [Fact]
    public void MusicPlaysOnceAndOnlyWhileItIsAllowed()
    {
        using var player = Start();
        var settings = SettingsManager.Instance;
        Assert.True(settings.GetVibration());
        settings.PlayBgm();
        Assert.Equal(0, CountPlayingMusic());
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().enable_bgm = true;
        UpdateRemote();
        settings.PlayBgm();
        settings.ChangeBgm(settings.BgmIndex);
        settings.ChangeBgm(99);
        player.Until(static () => CountPlayingMusic() == 1, "the music plays");
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().enable_bgm = false;
        UpdateRemote();
        player.Step();
        Assert.Equal(0, CountPlayingMusic());

        settings.SetVibration(false);
        settings.SetSoundMute(true);
        player.Restart();
        player.WaitForStart();
        Assert.Equal((false, true, false), (SettingsManager.Instance.GetVibration(), SettingsManager.Instance.GetSoundMute(), SettingsManager.Instance.GetBgmMute()));
    }

    [Fact]
    public void TheMaskTakesTouchesOnlyWhileItIsSeen()
    {
        using var player = Start();
        var mask = Scene.Find("UIRoot/Mask")!;
        Assert.False(mask.Get<Image>()!.Enabled);
        GameEvent.InGameMaskFadeIn.Raise(0.2f);
        player.Wait(0.25);
        Assert.Equal((true, 1), (mask.Get<Image>()!.Enabled, mask.Get<CanvasGroup>()!.Alpha));
        GameEvent.InGameMaskFadeOut.Raise(0.2f);
        player.Wait(0.1);
        Assert.True(mask.Get<Image>()!.Enabled);
        player.Wait(0.15);
        Assert.False(mask.Get<Image>()!.Enabled);
    }

    [Fact]
    public void AQuickSecondClickIsFeltButDoesNothing()
    {
        using var player = Start();
        int feedback = 0, plain = 0, safe = 0, pressed = 0;
        Utility.UIButton.BtnClickPreCallback = (_, _) => feedback++;
        var button = new Node("button").Add<Button>();
        button.AddListener(() => plain++);
        UIUtil.AddSafeListener(button, () => safe++, 0.5f);
        player.Wait(0.5);
        button.Click();
        player.Wait(0.3);
        button.Click();
        Assert.Equal((2, 1), (plain, safe));

        UIUtil.AddSafeButtonListener(button, () => pressed++);
        button.Click();
        player.Wait(0.3);
        button.Click();
        Assert.Equal((2, 1, 2, 1), (plain, safe, feedback, pressed));
        player.Wait(0.3);
        button.Click();
        Assert.Equal(2, pressed);
    }

    [Fact]
    public void AQuickTapShowsTheWholePress()
    {
        using var player = Start();
        var node = new Node("button");
        var effect = node.Add<QxButtonScaleEffect>();
        effect.OnPointerDown(new PointerEvent());
        player.Wait(0.02);
        effect.OnPointerUp(new PointerEvent());
        effect.OnPointerExit(new PointerEvent());
        player.Wait(0.06);
        Assert.Equal(0.96f, node.LocalScale.X, 0.0001f);
        player.Wait(0.1);
        Assert.Equal(1, node.LocalScale.X, 0.0001f);
    }

    [Fact]
    public void ARowOfStarsIsLitUpToTheClickedOne()
    {
        using var player = Start();
        var row = Packages.Find<Template>("Shared/RatingStars").Instantiate(Scene.Find("UIRoot/Root"));
        var stars = row.Get<UIRatingStars>()!;
        List<int> told = [];
        stars.OnValueChanged = told.Add;
        Click(3);
        Click(3);
        Assert.Equal((3, "11100"), (stars.Value, Lit()));
        stars.Enabled = false;
        Click(5);
        Click(2);
        Assert.Equal((3, "11100"), (stars.Value, Lit()));
        Assert.Equal([3, 3], told);

        void Click(int star) => row.Find<Button>($"star{star}")!.Click();

        string Lit() => string.Concat(row.GetAll<UIRatingStarItem>().Select(static star => star.Value ? 1 : 0));
    }

    [Fact]
    public void AToastGoesByItselfAndGivesWayToTheNext()
    {
        using var player = Start();
        App.UI.OpenSync<NotificationPopup>("first", 0.6f);
        player.Wait(0.5);
        App.UI.OpenSync<NotificationPopup>("second", 0.6f);
        player.Wait(0.4);
        Assert.Equal("second", player.See("NotificationPopup/root/content/txt_tips").Get<Text>()!.Value);
        player.Wait(0.5);
        Assert.Null(Player.Find("NotificationPopup"));

        App.UI.OpenSync<NotificationPopup>("kept", 0f);
        player.Wait(3);
        Assert.NotNull(Player.Find("NotificationPopup"));
        App.UI.Close<NotificationPopup>();
        player.Expect("NotificationPopup参数不足");
        App.UI.OpenSync<NotificationPopup>("no seconds");
        player.Wait(0.3);
        Assert.Null(Player.Find("NotificationPopup"));
    }

    [Fact]
    public void WhoeverStopsWaitingForAnAdvertisementTellsItsOwnerOnce()
    {
        using var player = Start();
        List<bool> answers = [];
        App.UI.OpenSync<PlayingAdsPopup>((Action<bool>)answers.Add);
        player.Wait(0.3);
        player.Tap("PlayingAdsPopup/root/btn_close");
        player.Step(2);
        Assert.Equal([false], answers);
        Assert.Null(Player.Find("PlayingAdsPopup"));
    }

    [Fact]
    public void ADialogSettlesLongAfterItCanBeUsedAndLeavesQuickly()
    {
        using var player = Start();
        var node = new Node("dialog");
        var animation = node.Add<DialogAnimation>();
        List<string> told = [];
        animation.PlayEnterAnimation(() => told.Add("entered"));
        player.Wait(2.4);
        Assert.Empty(told);
        player.Wait(0.1);
        Assert.Equal(["entered"], told);

        animation.PlayExitAnimation(() => told.Add($"left at {node.Get<CanvasGroup>()!.Alpha:0.0}"));
        player.Wait(0.26);
        Assert.Equal(["entered", "left at 0.2"], told);
    }

    /// <summary>Closing some views only hides them.</summary>
    [Fact]
    public void AViewThatHasFadedCanComeBack()
    {
        using var player = Start();
        var page = new Node("page");
        new Node("root").SetParent(page);
        foreach (var animation in new UIAnimationBase[] { new Node("dialog").Add<DialogAnimation>(), page.Add<FadeInOutAnimation>() })
        {
            animation.PlayExitAnimation(null);
            player.Wait(0.6);
            animation.PlayEnterAnimation(null);
            player.Wait(0.6);
            var look = animation.Get<CanvasGroup>()!;
            Assert.Equal((1, true), (look.Alpha, look.interactable));
        }
    }

    static int CountPlayingMusic() =>
        Scene.Roots.SelectMany(static root => root.GetAll<SoundSource>()).Count(static source => source is { IsPlaying: true, loop: true });

    static Player Start()
    {
        var player = new Player();
        player.WaitForStart();
        return player;
    }

    static void UpdateRemote() => GameEvent.RemoteConfigsUpdate.Raise();
}
