namespace QXGame;

/// <summary>Where levels come from, and what is on its way.</summary>
public sealed class HotDebug : QxDebugItemBase
{
    const string Switches = "1.调试开关";
    const string Preloads = "2.预加载信息";
    const string Sequence = "3.信息展示";

    /// <summary>How many levels before and after the player's own are told.</summary>
    const int Reach = 5;

    public override QxDebugTab Tab => QxDebugTab.Hot;

    public override string PageDescription => "本页用于查看 GamePlay 包 / 关卡序列信息与关卡预加载状态，并模拟关卡下载异常。GamePlay 已离线随包，无整包热更。";

    [QxDebugOption(Switches, 1, "下次启动清除包缓存")]
    public bool ClearPackageCache { get => QxDebugVars.ClearPackageCache; set => QxDebugVars.ClearPackageCache = value; }

    [QxDebugOption(Switches, 2, "模拟下载关卡bundle失败")]
    public bool FailDownloadLevelBundle { get => QxDebugVars.FailDownloadLevelBundle; set => QxDebugVars.FailDownloadLevelBundle = value; }

    /// <summary>Nobody may ask for levels from afar before the game knows its cats.</summary>
    [QxDebugOption(Preloads, 101, "当前正在预加载的关卡")]
    public string PreloadingLevels =>
        GlobalSettings.Instance.SpritesOnLevelSettings is not null && LevelRes.Instance.GetPreloadingAddresses() is { Count: > 0 } paths
            ? string.Join('\n', paths)
            : "无";

    /// <summary>Whatever is pressed has all rows read anew.</summary>
    [QxDebugOption(Preloads, 102, "刷新预加载信息")]
    public void RefreshPreloadInfo() { }

    [QxDebugOption(Sequence, 201, "GamePlay包版本")]
    public string? GamePlayVersion => ResKitUtil.GetGamePlayPackageVersion();

    [QxDebugOption(Sequence, 202, "当前关卡序列标签")]
    public string LevelMapSettingLabel => GlobalSettings.Instance.GetLevelMapConfig()?.label is { Length: > 0 } label ? label : "<unavailable>";

    [QxDebugOption(Sequence, 203, "当前关卡序列信息")]
    public string LevelSequenceInfo { get; private set; } = "";

    [QxDebugOption(Sequence, 204, "刷新当前关卡序列信息")]
    public void RefreshLevelSequenceInfo() => LevelSequenceInfo =
        MainLineDirector.Instance.GetLevelSequenceStr(GameProfile.Instance.MainLineProfile.GetCurrentLevelIndex(out _), Reach);
}
