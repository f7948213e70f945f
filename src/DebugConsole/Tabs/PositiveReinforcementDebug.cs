namespace QXGame;

/// <summary>When good play is praised.</summary>
public sealed class PositiveReinforcementDebug : QxDebugItemBase
{
    const string SharpEye = "1.好眼力";
    const string OnFire = "2.连击";

    public override QxDebugTab Tab => QxDebugTab.Reinforcement;

    public override string PageDescription => "本页用于调整好眼力、连击和激励偏移参数。";

    static PositiveReinforcementSetting Praise => GlobalSettings.Instance.PositiveReinforcementSetting;

    [QxDebugOption(SharpEye, 1, "所有正向激励的最低触发间隔", Hint = "1-5")]
    public ref float BaseTimeSpacing => ref Praise.baseTimeSpacing;

    [QxDebugOption(SharpEye, 100, "剩余箭头数量低于多少时不触发好眼力", Hint = "1-20")]
    public ref int SharpEyeLimit => ref Praise.sharpEyeLimit;

    [QxDebugOption(SharpEye, 101, "离上一次移除箭头超过n秒后才触发", Hint = "1-20")]
    public ref float SharpEyeTimeThreshold => ref Praise.sharpEyeTimeThreshold;

    [QxDebugOption(OnFire, 200, "触发连击的时间条件(s)", Hint = "1-10")]
    public ref float OnFireTimeLimit => ref Praise.onFireTimeLimit;

    [QxDebugOption(OnFire, 201, "触发连击的个数条件", Hint = "2-10")]
    public ref int OnFireCountLimit => ref Praise.onFireCountLimit;

    [QxDebugOption(OnFire, 202, "好眼力和连击激励垂直偏移", Hint = "0-500")]
    public ref float SegmentEffectOffset => ref Praise.segmentEffectOffset;
}
