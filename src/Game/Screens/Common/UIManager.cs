using TQ;

namespace QXGame;

/// <summary>Opens the screens that no other screen opens.</summary>
public sealed class UIManager : Singleton<UIManager>
{
    public void Init()
    {
    }
}
