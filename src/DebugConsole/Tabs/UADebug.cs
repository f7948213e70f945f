using Engine;
using TQ;

namespace QXGame;

/// <summary>What those need who film the game: boards in other colours, kept as presets, and nothing in the way.</summary>
public sealed class UADebug : QxDebugItemBase
{
    const string Look = "1.常用操作";
    const string Presets = "2.常用操作预设";
    const string Interface = "3.界面";
    const string Cats = "4.拯救";

    public override QxDebugTab Tab => QxDebugTab.UA;

    public override string PageDescription => "本页集中了一些UA相关的调试，支持存储和加载。";

    static ThemeManager Theme => ThemeManager.Instance;

    static OperationSetting Operation => GlobalSettings.Instance.OperationSetting;

    [QxDebugOption(PageDescriptionCategory, 1, "棋盘背景图片目录")]
    public string BackgroundTextureFolder => Folders.Current.Persistent;

    [QxDebugOption(Look, 0, "棋盘底色")]
    public Color BackgroundColor
    {
        get => Theme.GetBackgroundColor();
        set
        {
            Theme.SetCustomBackgroundColor(value);
            Theme.ApplyBackground();
        }
    }

    [QxDebugOption(Look, 1, "棋盘背景图片文件名")]
    public string BackgroundTextureFile { get; set; } = "";

    [QxDebugOption(Look, 2, "应用棋盘背景图片")]
    public void LevelBackgroundTexture()
    {
        if (BackgroundTextureFile == "")
            return;
        Theme.SetCustomBackgroundImage(FindPicture(BackgroundTextureFile));
        Theme.ApplyBackground();
    }

    [QxDebugOption(Look, 3, "线条材质")]
    public int LineMaterialSetIndex { get => Theme.MaterialSetIndex; set => Theme.MaterialSetIndex = value; }

    [QxDebugOption(Look, 4, "线条颜色0")]
    public Color? LineColor0 { get => Theme.FindLineColor(0); set => Theme.SetCustomLineColor(0, value!.Value); }

    [QxDebugOption(Look, 5, "线条颜色1")]
    public Color? LineColor1 { get => Theme.FindLineColor(1); set => Theme.SetCustomLineColor(1, value!.Value); }

    [QxDebugOption(Look, 6, "线条颜色2")]
    public Color? LineColor2 { get => Theme.FindLineColor(2); set => Theme.SetCustomLineColor(2, value!.Value); }

    [QxDebugOption(Look, 7, "线条颜色3")]
    public Color? LineColor3 { get => Theme.FindLineColor(3); set => Theme.SetCustomLineColor(3, value!.Value); }

    [QxDebugOption(Look, 8, "线条颜色4")]
    public Color? LineColor4 { get => Theme.FindLineColor(4); set => Theme.SetCustomLineColor(4, value!.Value); }

    [QxDebugOption(Look, 9, "线条颜色5")]
    public Color? LineColor5 { get => Theme.FindLineColor(5); set => Theme.SetCustomLineColor(5, value!.Value); }

    [QxDebugOption(Look, 10, "线条颜色6")]
    public Color? LineColor6 { get => Theme.FindLineColor(6); set => Theme.SetCustomLineColor(6, value!.Value); }

    [QxDebugOption(Look, 11, "线条颜色7")]
    public Color? LineColor7 { get => Theme.FindLineColor(7); set => Theme.SetCustomLineColor(7, value!.Value); }

    [QxDebugOption(Look, 12, "棋盘边界与屏幕边缘距离", Min = 0, Max = 200)]
    public float DefaultGapBetweenBoardAndScreen
    {
        get => Operation.DefaultGapBetweenBoardAndScreen;
        set
        {
            Operation.DefaultGapBetweenBoardAndScreen = value;
            LevelWorld.Instance.Reframe();
        }
    }

    [QxDebugOption(Presets, 0, "预设名称")]
    public string PresetName { get; set; } = "";

    [QxDebugOption(Presets, 1, "预设列表")]
    public string PresetList => string.Join('\n', UAPresetStorage.GetPresetNames());

    [QxDebugOption(Presets, 2, "保存预设")]
    public void SavePreset()
    {
        PresetName = PresetName.Trim();
        UAPresetStorage.Save(PresetName, new UAPreset
        {
            backgroundColor = ColorDigits.Write(BackgroundColor),
            backgroundTextureFile = BackgroundTextureFile,
            lineMaterialSetIndex = LineMaterialSetIndex,
            LineColors = [.. Enumerable.Range(0, 8).Select(static index => ColorDigits.Write(Theme.FindLineColor(index)))],
            defaultGapBetweenBoardAndScreen = DefaultGapBetweenBoardAndScreen,
        });
    }

    [QxDebugOption(Presets, 3, "加载预设")]
    public void LoadPreset()
    {
        PresetName = PresetName.Trim();
        if (PresetName == "")
            return;
        if (!UAPresetStorage.TryLoad(PresetName, out var preset))
            throw NoSuchPreset();
        UAPresetStorage.SetLastPresetName(PresetName);
        Apply(preset);
    }

    [QxDebugOption(Presets, 4, "删除预设")]
    public void DeletePreset()
    {
        if (!string.IsNullOrWhiteSpace(PresetName) && !UAPresetStorage.Delete(PresetName))
            throw NoSuchPreset();
    }

    [QxDebugOption(Interface, 0, "游戏界面")]
    public bool ShowGameUi { get => App.UI.GetUI<InGameView>() is not { IsUiShown: false }; set => App.UI.GetUI<InGameView>()?.ShowUi(value); }

    [QxDebugOption(Interface, 1, "失血效果")]
    public ref bool ShowLoseLifeEffect => ref QxDebugVars.ShowLoseLifeEffect;

    [QxDebugOption(Interface, 2, "页面顶部重启关卡")]
    public bool UseDebugLevelRestartButton
    {
        get => App.UI.GetUI<DebugView>() is { UsesLevelRestartButton: true };
        set
        {
            if (value)
                OpenDebugView().UseLevelRestartButton(true);
            else
                App.UI.GetUI<DebugView>()?.UseLevelRestartButton(false);
        }
    }

    [QxDebugOption(Interface, 3, "自定义关卡内Logo文件")]
    public ref string? CustomLogoFileName => ref QxDebugVars.CustomLogoFileName;

    [QxDebugOption(Interface, 4, "应用关卡内Logo文件")]
    public void ApplyCustomLogo()
    {
        if (!OpenDebugView().ApplyCustomLogo(CustomLogoFileName))
            throw NoSuchPicture(CustomLogoFileName);
    }

    [QxDebugOption(Interface, 5, "关闭辅助界面")]
    public void CloseDebugUI() => App.UI.Close<DebugView>();

    [QxDebugOption(Cats, 0, "自定义关中动画视频文件")]
    public ref string? CustomIdleVideo => ref QxDebugVars.CustomCatVideoFileName;

    [QxDebugOption(Cats, 1, "自定义关中动画视频缩放", Min = 0.1, Max = 10)]
    public float CustomIdleVideoScale
    {
        get => QxDebugVars.CustomCatVideoScale;
        set => LevelSpriteVideoPresenter.UpdateScaleAll(QxDebugVars.CustomCatVideoScale = value);
    }

    [QxDebugOption(Cats, 2, "应用关中动画视频")]
    public void ApplyCustomIdleVideo()
    {
        if (string.IsNullOrWhiteSpace(CustomIdleVideo))
            return;
        if (!CustomIdleVideo.Contains("://") && !VideoPlayer.CanPlay(VideoAddressPlayer.Resolve(CustomIdleVideo)))
            throw new RefusalException($"There is no video '{CustomIdleVideo}' in the player's folder");
        foreach (var cat in LevelWorld.Instance.LevelSprites.Sprites)
            LevelSpriteVideoPresenter.Present(cat, CustomIdleVideo, CustomIdleVideoScale, true);
    }

    /// <summary>The board shows it at once.</summary>
    public override void OnWritten(string name) => LevelWorld.Instance.RefreshLook();

    void Apply(UAPreset preset)
    {
        if (ColorDigits.Read(preset.backgroundColor) is { } background)
            BackgroundColor = background;
        LineMaterialSetIndex = preset.lineMaterialSetIndex;
        Theme.ResetCustomLineColors();
        foreach (var (index, digits) in preset.LineColors.Index())
        {
            if (ColorDigits.Read(digits) is { } color)
                Theme.SetCustomLineColor(index, color);
        }
        DefaultGapBetweenBoardAndScreen = preset.defaultGapBetweenBoardAndScreen;
        LevelWorld.Instance.RefreshLook();
        // Last, since the file may be gone.
        BackgroundTextureFile = preset.backgroundTextureFile;
        LevelBackgroundTexture();
    }

    RefusalException NoSuchPreset() => new($"There is no preset '{PresetName}'");

    static DebugView OpenDebugView()
    {
        App.UI.CloseAll<SettingsView>();
        return App.UI.OpenSync<DebugView>()!;
    }

    /// <summary>The whole path of a picture in the player's folder.</summary>
    static string FindPicture(string name)
    {
        string file = Path.Combine(Folders.Current.Persistent, name);
        try
        {
            Texture.Load(file).GetAwaiter().GetResult().Dispose();
            return file;
        }
        catch (AssetException)
        {
            throw NoSuchPicture(name);
        }
    }

    static RefusalException NoSuchPicture(string? name) => new($"There is no picture '{name}' in the player's folder");
}
