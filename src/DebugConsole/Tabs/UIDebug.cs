namespace QXGame;

/// <summary>Timings of the interface.</summary>
public sealed class UIDebug : QxDebugItemBase
{
    const string Won = "1.关卡胜利";
    const string HintButton = "2.提示按钮";

    public override QxDebugTab Tab => QxDebugTab.UI;

    public override string PageDescription => "本页用于调整关卡胜利界面和提示按钮动画。";

    static UISetting Interface => GlobalSettings.Instance.UISetting;

    [QxDebugOption(Won, 100, "遮罩淡入时长(s)", Min = 0, Max = 10)]
    public ref float LevelSuccessBgFadeDuration => ref Interface.levelSuccess.bgFadeDuration;

    [QxDebugOption(Won, 102, "自动关闭时长(s)", Min = 1, Max = 10)]
    public ref float LevelSuccessAutoClose => ref Interface.levelSuccess.autoClose;

    [QxDebugOption(Won, 103, "猫路过动画开始时机(s)", Hint = "0-1")]
    public ref float CatWalkByStartInterval => ref Interface.levelSuccess.catWalkByStartInterval;

    [QxDebugOption(HintButton, 200, "提示按钮伸出时间(s)", Min = 0, Max = 10)]
    public ref float HintButtonHintOutDuration => ref Interface.hintButtonTime.hintOutDuration;

    [QxDebugOption(HintButton, 201, "提示按钮回弹时间(s)", Min = 0, Max = 10)]
    public ref float HintButtonHintElasticDuration => ref Interface.hintButtonTime.hintElasticDuration;
}
