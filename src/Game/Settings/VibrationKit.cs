using Pelko.Vibration;

namespace QXGame;

/// <summary>Vibration, as far as the player wants it.</summary>
public static class VibrationKit
{
    public static void Light() => Play(VibrationService.Light);

    public static void Medium() => Play(VibrationService.Medium);

    public static void Heavy() => Play(VibrationService.Heavy);

    public static void Selection() => Play(VibrationService.Selection);

    public static void Double() => Play(VibrationService.Double);

    public static void Warning() => Play(VibrationService.Warning);

    public static void Error() => Play(VibrationService.Error);

    public static void Success() => Play(VibrationService.Success);

    static void Play(Action pattern)
    {
        if (SettingsManager.Instance.GetVibration())
            pattern();
    }
}
