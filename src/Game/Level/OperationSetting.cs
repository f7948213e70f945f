using System.ComponentModel.DataAnnotations;

namespace QXGame;

/// <summary>
/// Camera and touch. A grid scale is the size of one cell on the glass in dp. Values that differ on tablets have a second
/// field ending in Pad and a property that picks by the device at every access.
/// </summary>
public sealed class OperationSetting
{
    [Range(1, 1e6)] public float constMaxGridScaler = 160;
    [Range(1, 1e6)] public float constMinGridScaler = 16;
    public float bestGridScaler = 18;
    public float animationScaleLimit = 1.24f;
    public float[] weightForFocusPos = [1.4f, 1.2f, 1];
    public float defaultGapBetweenBoardAndScreen;
    public float animationGapBetweenBoardAndScreen;
    public float cameraSizeMinLimit = 0.8f;
    public float cameraSizeMaxLimit = 1.2f;
    public float clickHotZoneRange = 22.5f;
    [Range(1, 1e6)] public float standardGridScaler = 30;
    public float clickHotZoneRangeMin = 15;
    public float hotZoneCursorSize = 0.5f;
    public float removableWeight = 1.5f;
    public float unremovableWeight = 0.5f;
    public float headWeight = 1.5f;
    public float minWeightDiff = 0.01f;
    public float hintGridScaler = 18;
    public float timerDurationOfAutoFocus = 3;
    public float timerThresholdOfLongPress = 0.3f;

    /// <summary>In percent of the shorter side of the screen.</summary>
    public float moveThresholdOfLongPress = 3.5f;
    [Range(1, 1e6)] public float constMaxGridScalerPad = 160;
    [Range(1, 1e6)] public float constMinGridScalerPad = 16;
    public float bestGridScalerPad = 29;
    public float defaultGapBetweenBoardAndScreenPad;
    public float animationGapBetweenBoardAndScreenPad;
    public float clickHotZoneRangePad = 22.5f;
    [Range(1, 1e6)] public float standardGridScalerPad = 30;
    public float clickHotZoneRangeMinPad = 15;
    public float hintGridScalerPad = 31;

    /// <summary>The largest scale; a board that fits at it is shown at it for good.</summary>
    public float ConstMaxGridScaler { get => Pick(ref constMaxGridScaler, ref constMaxGridScalerPad); set => Pick(ref constMaxGridScaler, ref constMaxGridScalerPad) = value; }

    public float ConstMinGridScaler { get => Pick(ref constMinGridScaler, ref constMinGridScalerPad); set => Pick(ref constMinGridScaler, ref constMinGridScalerPad) = value; }

    public float BestGridScaler { get => Pick(ref bestGridScaler, ref bestGridScalerPad); set => Pick(ref bestGridScaler, ref bestGridScalerPad) = value; }

    public float DefaultGapBetweenBoardAndScreen { get => Pick(ref defaultGapBetweenBoardAndScreen, ref defaultGapBetweenBoardAndScreenPad); set => Pick(ref defaultGapBetweenBoardAndScreen, ref defaultGapBetweenBoardAndScreenPad) = value; }

    public float AnimationGapBetweenBoardAndScreen { get => Pick(ref animationGapBetweenBoardAndScreen, ref animationGapBetweenBoardAndScreenPad); set => Pick(ref animationGapBetweenBoardAndScreen, ref animationGapBetweenBoardAndScreenPad) = value; }

    public float ClickHotZoneRange { get => Pick(ref clickHotZoneRange, ref clickHotZoneRangePad); set => Pick(ref clickHotZoneRange, ref clickHotZoneRangePad) = value; }

    public float StandardGridScaler { get => Pick(ref standardGridScaler, ref standardGridScalerPad); set => Pick(ref standardGridScaler, ref standardGridScalerPad) = value; }

    public float ClickHotZoneRangeMin { get => Pick(ref clickHotZoneRangeMin, ref clickHotZoneRangeMinPad); set => Pick(ref clickHotZoneRangeMin, ref clickHotZoneRangeMinPad) = value; }

    public float HintGridScaler { get => Pick(ref hintGridScaler, ref hintGridScalerPad); set => Pick(ref hintGridScaler, ref hintGridScalerPad) = value; }

    static ref float Pick(ref float phone, ref float tablet)
    {
        if (UIUtil.IsTablet())
            return ref tablet;
        return ref phone;
    }
}
