namespace QXGame;

/// <summary>Which arrow a touch means, and what holding one does.</summary>
public sealed class OperationDebug : QxDebugItemBase
{
    const string Board = "1.关卡内操作";
    const string Hint = "2.Hint操作";

    public override QxDebugTab Tab => QxDebugTab.Operation;

    public override string PageDescription => "本页用于调整点击热区、权重判断、长按和 Hint 交互参数。";

    static OperationSetting Operation => GlobalSettings.Instance.OperationSetting;

    [QxDebugOption(Board, 100, "可移动权重", Min = 1, Max = 10)]
    public ref float InGameOpRemovableWeight => ref Operation.removableWeight;

    [QxDebugOption(Board, 101, "不可移动权重", Min = 0.05, Max = 10)]
    public ref float InGameOpUnremovableWeight => ref Operation.unremovableWeight;

    [QxDebugOption(Board, 102, "箭头权重", Min = 1, Max = 10)]
    public ref float InGameOpHeadWeight => ref Operation.headWeight;

    [QxDebugOption(Board, 103, "权重对比的最小差值", Min = 0.0001, Max = 2)]
    public ref float InGameOpMinWeightDiff => ref Operation.minWeightDiff;

    [QxDebugOption(Board, 104, "默认点击热区半径(dp)", Min = 1, Max = 1000)]
    public float InGameOpClickHotZoneRange { get => Operation.ClickHotZoneRange; set => Operation.ClickHotZoneRange = value; }

    [QxDebugOption(Board, 105, "默认点击热区半径所对应的缩放比例", Min = 1, Max = 1000)]
    public float InGameOpStandardGridScaler { get => Operation.StandardGridScaler; set => Operation.StandardGridScaler = value; }

    [QxDebugOption(Board, 106, "缩放后点击热区半径下限(dp)", Min = 1, Max = 1000)]
    public float InGameOpClickHotZoneRangeMin { get => Operation.ClickHotZoneRangeMin; set => Operation.ClickHotZoneRangeMin = value; }

    [QxDebugOption(Board, 107, "热区视觉反馈圈大小(比例)", Min = 0.1, Max = 2)]
    public ref float InGameOpHotZoneCursorSize => ref Operation.hotZoneCursorSize;

    [QxDebugOption(Board, 108, "镜头自动修正等待时长(s)", Hint = "0.1-20")]
    public ref float InGameOpTimerDurationOfAutoFocus => ref Operation.timerDurationOfAutoFocus;

    [QxDebugOption(Board, 109, "长按箭头高亮时长(s)", Hint = "0.1-5")]
    public ref float InGameOpTimerThresholdOfLongPress => ref Operation.timerThresholdOfLongPress;

    [QxDebugOption(Board, 110, "长按后拖拽一定距离取消长按", Hint = "0.1-10")]
    public ref float InGameOpMoveThresholdOfLongPress => ref Operation.moveThresholdOfLongPress;

    [QxDebugOption(Hint, 1, "Hint固定缩放", Min = 1, Max = 1000)]
    public float HintGridScaler { get => Operation.HintGridScaler; set => Operation.HintGridScaler = value; }
}
