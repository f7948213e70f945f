using Engine;

namespace QXGame;

/// <summary>Tells testers what has changed in the other tabs.</summary>
public sealed class DebugDocDebug : QxDebugItemBase
{
    const string ChangeLog = "Debug/QXDebuggerChangeLog";

    public override QxDebugTab Tab => QxDebugTab.DebugDoc;

    [QxDebugOption(PageDescriptionCategory, 0, "页面说明", Hidden = true)]
    public override string PageDescription => "本页用于查看 Debugger 参数变更记录，新增、删除或移动参数时需要同步维护。";

    [QxDebugOption("1.Debug文档", 1, "变更记录")]
    public string DebuggerChangeLog => Packages.Has(ChangeLog) ? Packages.LoadResource<string>(ChangeLog).TrimEnd() : $"未找到 Resources/{ChangeLog}.txt";
}
