namespace QXGame;

/// <summary>The scenes of the trapped cats.</summary>
public sealed class CatLevelDebug : QxDebugItemBase
{
    const string Entry = "1.入场动画";

    public override QxDebugTab Tab => QxDebugTab.CatLevel;

    public override string PageDescription => "本页用于调整猫相关入场和被困动画。";

    static CatSavingSetting Cats => GlobalSettings.Instance.CatSavingSetting;

    [QxDebugOption(Entry, 100, "入场动画开始时机", Hint = "0-2")]
    public ref float EnterAnimationInterval => ref Cats.enterAnimationInterval;

    [QxDebugOption(Entry, 102, "入场动画遮罩淡入淡出时长", Hint = "0-2")]
    public ref float EnterMaskFadeInOutDuration => ref Cats.enterMaskFadeInOutDuration;

    [QxDebugOption(Entry, 106, "猫被困动画时长", Hint = "0-2")]
    public ref float TrappedAnimationDuration => ref Cats.trappedAnimationDuration;

    [QxDebugOption(Entry, 108, "猫被困动画中,猫叫声播放时机", Hint = "0-2")]
    public ref float TrappedAnimationAudioInterval => ref Cats.trappedAnimationAudioInterval;

    [QxDebugOption(Entry, 108, "猫走路动画中,猫叫声播放时机", Hint = "0-2")]
    public ref float WalkAnimationAudioInterval => ref Cats.walkAnimationAudioInterval;
}
