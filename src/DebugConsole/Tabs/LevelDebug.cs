using Pelko;

namespace QXGame;

/// <summary>Leads to any level and to its end, and tells what is on the board.</summary>
public sealed class LevelDebug : QxDebugItemBase
{
    const string MainLine = "1.关卡切换";
    const string Trial = "2.测试关卡";
    const string Board = "3.关卡数据";

    public override QxDebugTab Tab => QxDebugTab.Level;

    public override string PageDescription => "本页用于切换关卡、运行本地/CDN 测试关，并查看关卡数据。";

    static LevelTest Test => LevelTest.Instance;

    [QxDebugOption(MainLine, 1, "关卡显示编号", Min = 1, Max = MainLineProfile.MaxLevelIndex + 1)]
    public int LevelViewIndex { get; set; } = 1;

    [QxDebugOption(MainLine, 2, "关卡ID")]
    public string LevelName { get; set; } = "";

    [QxDebugOption(MainLine, 3, "关卡资源名")]
    public string LevelAssetName { get; set; } = "";

    [QxDebugOption(MainLine, 4, "切换关卡")]
    public void SwitchLevel()
    {
        if (LevelWorld.Instance.IsLevelSwitching)
            throw new RefusalException("关卡切换中，请稍后再试");
        if (!MainLineDirector.Instance.IsRunning)
            throw new RefusalException("请先进入主线对局");
        QxDebug.HidePanel();
        MainLineDirector.Instance.PlayLevelByIndex(LevelViewIndex - 1);
    }

    [QxDebugOption(MainLine, 103, "获取当前关卡")]
    public void GetCurrentLevel()
    {
        if (LevelContext.Instance is not { } level)
            return;
        LevelViewIndex = level.LevelIndex + 1;
        LevelName = MainLineDirector.Instance.GetLevelByIndex(level.LevelIndex, false, true).LevelName;
        LevelAssetName = Path.GetFileNameWithoutExtension(level.LevelAssetPath);
    }

    [QxDebugOption(MainLine, 106, "一键通关")]
    public void LevelCheatRemoveAll() => RemoveArrows(0);

    [QxDebugOption(MainLine, 107, "差一步通关")]
    public void LevelCheatRemoveLeftOne() => RemoveArrows(1);

    [QxDebugOption(MainLine, 109, "不再掉血")]
    public bool LevelCheatDontLoseLives
    {
        get => Test.DontLoseLives;
        set
        {
            Test.DontLoseLives = value;
            if (LevelContext.Instance is { } level)
                level.DontLoseLives = value;
        }
    }

    [QxDebugOption(Trial, 1, "测试关卡ID")]
    public string TestLevel { get => Test.TestLevel; set => Test.TestLevel = value; }

    [QxDebugOption(Trial, 6, "测试关卡")]
    public void PlayTestLevel()
    {
        QxDebug.HidePanel();
        TestDirector.Instance.Enter();
    }

    [QxDebugOption(Board, 220, "打印棋盘信息")]
    public void PrintBoardInfo()
    {
        if (LevelContext.Instance is not { Framing: var framing })
            return;
        Log.I("Board Info:");
        Log.I($"- Board Rect: {framing.BoardRect}");
        Log.I($"- Board Out Rect: {framing.BoardOutRect}");
    }

    [QxDebugOption(Board, 221, "打印当前存在的箭头Id")]
    public void PrintExistedArrows() => Log.I(LevelWorld.Instance.LevelSegments.GetDebugInfo());

    [QxDebugOption(Board, 222, "指定箭头Id")]
    public int SegmentId { get; set; }

    [QxDebugOption(Board, 223, "打印指定箭头线段数据")]
    public void PrintArrowSegmentData() => Log.I(
        LevelWorld.Instance.GetSegmentById(SegmentId)?.GetDebugInfo() ?? throw new RefusalException($"Arrow Segment with ID: {SegmentId} not found."));

    static void RemoveArrows(int left)
    {
        if (LevelContext.Instance is null)
            return;
        QxDebug.HidePanel();
        GameEvent.LevelCheatRemove.Raise(left);
    }
}
