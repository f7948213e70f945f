namespace QXGame;

/// <summary>Vibration, as far as the player wants it.</summary>
public static class VibrationKit
{
    public static void Light()
    {
    }

    public static void Medium()
    {
    }

    public static void Double()
    {
    }
}
