using System.Globalization;
using Pelko.Vibration;

namespace QXGame;

/// <summary>Tries out how the device vibrates.</summary>
public sealed class VibrationDebug : QxDebugItemBase
{
    const string Preset = "1.预设震动";
    const string Custom = "2.自定义震动";

    /// <summary>Keeps its last good parts when one can't be read.</summary>
    readonly VibrateData _custom = new(null, null);

    public override QxDebugTab Tab => QxDebugTab.Vibration;

    public override string PageDescription => "本页用于测试预设震动和自定义震动。";

    [QxDebugOption(Preset, 100, "Light")]
    public void LightVibration() => VibrationService.Light();

    [QxDebugOption(Preset, 101, "Medium")]
    public void MediumVibration() => VibrationService.Medium();

    [QxDebugOption(Preset, 102, "Heavy")]
    public void HeavyVibration() => VibrationService.Heavy();

    [QxDebugOption(Preset, 103, "Selection")]
    public void SelectionVibration() => VibrationService.Selection();

    [QxDebugOption(Preset, 104, "Double")]
    public void DoubleVibration() => VibrationService.Double();

    [QxDebugOption(Preset, 105, "Success")]
    public void SuccessVibration() => VibrationService.Success();

    [QxDebugOption(Preset, 106, "Warning")]
    public void WarningVibration() => VibrationService.Warning();

    [QxDebugOption(Preset, 107, "Error")]
    public void ErrorVibration() => VibrationService.Error();

    [QxDebugOption(Custom, 200, "设备是否支持自定义震动模式")]
    public bool HasCustomVibrationsSupport => VibrationService.HasCustomVibrationsSupport();

    [QxDebugOption(Custom, 201, "震动时长;格式:25,25,30,...")]
    public string VibratePattern { get; set; } = "";

    [QxDebugOption(Custom, 202, "振动强度;格式:150,0,255,...")]
    public string VibrateIntensities { get; set; } = "";

    [QxDebugOption(Custom, 203, "自定义震动")]
    public void CustomVibration()
    {
        try
        {
            _custom.pattern = Parse(VibratePattern);
            _custom.intensities = Parse(VibrateIntensities);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw new FormatException("只能输入整数！然后以,分隔", fault);
        }
        finally
        {
            VibrationService.CustomVibrate(_custom);
        }
    }

    static List<int> Parse(string numbers) => [.. numbers.Split(',').Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
}
