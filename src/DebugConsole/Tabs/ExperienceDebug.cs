using Engine;

namespace QXGame;

/// <summary>The look of dots, arrows and hints, and how long their animations take.</summary>
public sealed class ExperienceDebug : QxDebugItemBase
{
    const string Cells = "2.关卡牌面";
    const string Lines = "3.线条表现";

    public override QxDebugTab Tab => QxDebugTab.Experience;

    public override string PageDescription => "本页用于调整棋盘牌面、线条表现和背景图。";

    static LevelSetting Board => GlobalSettings.Instance.LevelSetting;

    static ThemeManager Theme => ThemeManager.Instance;

    [QxDebugOption(Cells, 6, "棋盘点颜色")]
    public Color DotColor { get => Theme.GetDotColor(); set => Theme.SetCustomDotColor(value); }

    [QxDebugOption(Cells, 7, "棋盘点大小", Min = 0.05, Max = 10)]
    public ref float DotSize => ref Board.dotSize;

    [QxDebugOption(Cells, 8, "棋盘点结束颜色")]
    public ref Color DotEndingColor => ref Theme.ActiveThemeSuit.dotEndingColor;

    [QxDebugOption(Cells, 9, "尾迹点缩放比例", Min = 0.01, Max = 10)]
    public ref float DotContrailScale => ref Board.dotContrailScale;

    [QxDebugOption(Cells, 11, "尾迹点动画时长(s)", Min = 0.01, Max = 2)]
    public ref float DotContrailDuration => ref Board.dotContrailDuration;

    [QxDebugOption(Lines, 1, "线条材质", Min = 0, Max = 3)]
    public int LevelLineMaterialIndex { get => Theme.MaterialSetIndex; set => Theme.MaterialSetIndex = value; }

    [QxDebugOption(Lines, 3, "线条错误颜色")]
    public Color LineBlockedColor { get => Theme.GetBlockedColor(); set => Theme.SetCustomBlockedColor(value); }

    [QxDebugOption(Lines, 4, "指定线段颜色的索引")]
    public int ChangeColorIndex { get; set; }

    [QxDebugOption(Lines, 5, "指定索引的颜色")]
    public Color? LineColor
    {
        get => Theme.FindLineColor(ChangeColorIndex);
        set
        {
            if (LineColor is null)
                throw new RefusalException($"There is no colour {ChangeColorIndex}");
            Theme.SetCustomLineColor(ChangeColorIndex, value!.Value);
        }
    }

    [QxDebugOption(Lines, 6, "箭头移动加速时机（秒）", Min = 0, Max = 2)]
    public ref float ArrowMoveSpeedUpTime => ref Board.arrowMoveSpeedUpTime;

    [QxDebugOption(Lines, 7, "箭头移动时拉伸比例", Min = 0, Max = 1)]
    public ref float ArrowStretchAtMoving => ref Board.arrowStretchAtMoving;

    [QxDebugOption(Lines, 8, "箭头拉伸极限MIN", Hint = "0.1-5")]
    public ref float ArrowStretchLimitMin => ref Board.arrowStretchLimitMin;

    [QxDebugOption(Lines, 9, "箭头拉伸极限MAX", Hint = "1-5")]
    public ref float ArrowStretchLimitMax => ref Board.arrowStretchLimitMax;

    [QxDebugOption(Lines, 10, "箭头拉伸极限映射区域(箭头长度)", Hint = "1-200")]
    public ref int ArrowStretchLerpRange => ref Board.arrowStretchLerpRange;

    [QxDebugOption(Lines, 11, "箭头线条宽度", Min = 0.01, Max = 1, Step = 0.01)]
    public ref float ArrowLineWidth => ref Board.lineWidth;

    [QxDebugOption(Lines, 12, "箭头拐角半径", Min = 0.01, Max = 1, Step = 0.01)]
    public ref float ArrowCornerRadius => ref Board.arrowCornerRadius;

    [QxDebugOption(Lines, 13, "箭头拐角模式", Min = 0, Max = 1)]
    public ref int ArrowCornerMode => ref Board.arrowCornerMode;

    [QxDebugOption(Lines, 14, "箭头生长初速度", Min = 0.1, Max = 100)]
    public ref float ArrowGrowSpeed => ref Board.arrowGrowSpeed;

    [QxDebugOption(Lines, 16, "线段飞出时高亮色褪色时长(s)", Min = 0.1, Max = 5)]
    public ref float EscapeLineColorFadeTime => ref Board.escapeLineColorFadeTime;

    [QxDebugOption(Lines, 17, "提示线的宽度", Min = 0.05, Max = 1)]
    public ref float HintLineWidth => ref Board.hintLineWidth;

    [QxDebugOption(Lines, 20, "提示高亮的固定色")]
    public ref Color HintFixedColor => ref Theme.ActiveThemeSuit.hintFixedColor;

    [QxDebugOption(Lines, 21, "错误线粗细比例", Hint = "0.5-2")]
    public ref float ErrorSegmentLineScale => ref Board.errorSegmentLineScale;

    [QxDebugOption(Lines, 22, "错误箭头粗细比例", Hint = "0.5-2")]
    public ref float ErrorSegmentHeadScale => ref Board.errorSegmentHeadScale;

    [QxDebugOption(Lines, 23, "提示箭头粗细比例", Hint = "0.5-2")]
    public ref float HintSegmentHeadScale => ref Board.hintSegmentHeadScale;

    [QxDebugOption(Lines, 24, "提示线段粗细比例", Hint = "0.5-2")]
    public ref float HintSegmentLineScale => ref Board.hintSegmentLineScale;

    [QxDebugOption(Lines, 25, "入场动画缩小时长", Hint = "0.1-2 未使用")]
    public ref float EnterAnimDuration1 => ref Board.enterAnimDuration1;

    [QxDebugOption(Lines, 26, "入场动画停留时长", Hint = "0.1-2 未使用")]
    public ref float EnterAnimDuration2 => ref Board.enterAnimDuration2;

    [QxDebugOption(Lines, 27, "入场动画收回时长", Hint = "0.1-2 未使用")]
    public ref float EnterAnimDuration3 => ref Board.enterAnimDuration3;

    [QxDebugOption(Lines, 28, "AB测入场动画收回时长", Hint = "0.1-2")]
    public ref float EnterAnimDuration4 => ref Board.enterAnimDuration4;

    [QxDebugOption(Lines, 29, "关卡结束镜头移动+缩放时长", Hint = "0.1-2")]
    public ref float EndingCameraAnimDuration => ref Board.endingCameraAnimDuration;

    [QxDebugOption(Lines, 30, "关卡线段提示动画时长", Hint = "0.1-5")]
    public ref float LevelLineHintDuration => ref Board.levelLineHintParma.duration;

    [QxDebugOption(Lines, 31, "关卡线段提示箭头缩放比例", Hint = "1-5")]
    public ref float LevelLineHintHeadScale => ref Board.levelLineHintParma.headScale;

    [QxDebugOption(Lines, 32, "关卡线段提示线条缩放比例", Hint = "1-5")]
    public ref float LevelLineHintLineScale => ref Board.levelLineHintParma.lineScale;

    [QxDebugOption(Lines, 32, "关卡线段提示动画定格预览", Min = 0, Max = 1, Hint = "0=关")]
    public ref float LevelLineHintTestProgress => ref LevelWorld.Instance.LevelSegments.GhostSegment.testProgress;

    [QxDebugOption(Lines, 33, "新入场动画缩放时长", Hint = "0.1-2")]
    public ref float EnterAnimDurationPhase0 => ref Board.enterAnimDurationPhase0;

    [QxDebugOption(Lines, 34, "新入场动画停留时长", Hint = "0.1-2")]
    public ref float EnterAnimDurationPhase1 => ref Board.enterAnimDurationPhase1;

    [QxDebugOption(Lines, 35, "新入场动画聚焦时长", Hint = "0.1-2")]
    public ref float EnterAnimDurationPhase2 => ref Board.enterAnimDurationPhase2;

    /// <summary>The board shows it at once.</summary>
    public override void OnWritten(string name)
    {
        LevelWorld.Instance.RefreshLook();
        LevelWorld.Instance.TestHint();
    }
}
