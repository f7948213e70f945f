using Pelko.Vibration;

namespace QXGame;

/// <summary>Vibration, as far as the player wants it.</summary>
public static class VibrationKit
{
    static bool IsWanted => SettingsManager.Instance.GetVibration();

    public static void Light()
    {
        if (IsWanted)
            VibrationService.Light();
    }

    public static void Medium()
    {
        if (IsWanted)
            VibrationService.Medium();
    }

    public static void Heavy()
    {
        if (IsWanted)
            VibrationService.Heavy();
    }

    public static void Selection()
    {
        if (IsWanted)
            VibrationService.Selection();
    }

    public static void Double()
    {
        if (IsWanted)
            VibrationService.Double();
    }

    public static void Warning()
    {
        if (IsWanted)
            VibrationService.Warning();
    }

    public static void Error()
    {
        if (IsWanted)
            VibrationService.Error();
    }

    public static void Success()
    {
        if (IsWanted)
            VibrationService.Success();
    }
}
