namespace TQ;

/// <summary>Stands where a sound would be played, and is silent.</summary>
public static class AudioMock
{
    public static void PlaySound(string audioPath) { }
}
