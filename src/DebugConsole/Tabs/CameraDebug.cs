namespace QXGame;

/// <summary>How the board is framed, moved and zoomed.</summary>
public sealed class CameraDebug : QxDebugItemBase
{
    const string Framing = "1.相机操作";

    public override QxDebugTab Tab => QxDebugTab.Camera;

    public override string PageDescription => "本页用于调整相机缩放、回弹、拖拽和关卡边界留白。";

    static OperationSetting Operation => GlobalSettings.Instance.OperationSetting;

    static LevelCamera Camera => LevelWorld.Instance.LevelCamera;

    [QxDebugOption(Framing, 210, "固定最小缩放极限(1网格的物理边长,单位dp)", Min = 1, Max = 30)]
    public float CameraOpMinSize { get => Operation.ConstMinGridScaler; set => Operation.ConstMinGridScaler = value; }

    [QxDebugOption(Framing, 211, "固定最大缩放极限(1网格的物理边长,单位dp)", Min = 30, Max = 1000)]
    public float CameraOpMaxSize { get => Operation.ConstMaxGridScaler; set => Operation.ConstMaxGridScaler = value; }

    [QxDebugOption(Framing, 212, "最佳缩放(1网格的物理边长,单位dp)", Min = 1, Max = 100)]
    public float CameraOpBestGridScaler { get => Operation.BestGridScaler; set => Operation.BestGridScaler = value; }

    [QxDebugOption(Framing, 213, "摄像机缩小极限尺寸(回弹最小尺寸的百分比)", Min = 0.5, Max = 1)]
    public ref float CameraSizeMinLimit => ref Operation.cameraSizeMinLimit;

    [QxDebugOption(Framing, 214, "摄像机放大极限尺寸(回弹最大尺寸的百分比)", Min = 1, Max = 1.5)]
    public ref float CameraSizeMaxLimit => ref Operation.cameraSizeMaxLimit;

    [QxDebugOption(Framing, 215, "移动阻尼衰减", Min = 0, Max = 10)]
    public ref float CameraMoveDamp => ref Camera.moveDamping;

    [QxDebugOption(Framing, 216, "移动惯性系数", Min = 0, Max = 2, Step = 0.1)]
    public ref float CameraMoveInertia => ref Camera.moveInertia;

    [QxDebugOption(Framing, 217, "缩放超出阻力系数", Min = 0, Max = 1, Step = 0.1)]
    public ref float CameraZoomResistance => ref Camera.zoomResistance;

    [QxDebugOption(Framing, 218, "缩放超出回弹速度", Min = 2, Max = 8, Step = 0.1)]
    public ref float CameraZoomSpring => ref Camera.zoomSpring;

    [QxDebugOption(Framing, 219, "移动超出回弹速度", Min = 3, Max = 20)]
    public ref float CameraMoveBackSpeed => ref Camera.moveBackSpeed;

    [QxDebugOption(Framing, 220, "拖拽移动的阈值比例", Min = 0, Max = 100)]
    public ref float CameraMoveThreshold => ref Camera.moveThreshold;

    [QxDebugOption(Framing, 221, "触发入场动画缩放的阈值", Min = 1, Max = 2, Step = 0.01, Hint = "仅新方案")]
    public ref float CameraOpAnimationScaleLimit => ref Operation.animationScaleLimit;

    [QxDebugOption(Framing, 222, "入场动画时,棋盘边界与屏幕边缘的距离 (单位dp)", Hint = "0-200")]
    public float AnimationGapBetweenBoardAndScreenPad { get => Operation.AnimationGapBetweenBoardAndScreen; set => Operation.AnimationGapBetweenBoardAndScreen = value; }

    [QxDebugOption(Framing, 223, "1号位置权重", Min = 1, Max = 5, Hint = "仅新方案")]
    public ref float WeightForFocusPos0 => ref Operation.weightForFocusPos[0];

    [QxDebugOption(Framing, 224, "2号位置权重", Min = 1, Max = 5, Hint = "仅新方案")]
    public ref float WeightForFocusPos1 => ref Operation.weightForFocusPos[1];
}
