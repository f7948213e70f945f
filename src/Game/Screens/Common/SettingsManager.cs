using TQ;

namespace QXGame;

/// <summary>The player's choices about sound, music and vibration.</summary>
public sealed class SettingsManager : Singleton<SettingsManager>
{
    public void Init()
    {
    }

    public void PlayBgm()
    {
    }
}
