using TQ;

namespace QXGame;

/// <summary>Knows the current theme and all its colours.</summary>
public sealed class ThemeManager : Singleton<ThemeManager>
{
    public void Init()
    {
    }
}
