using TQ;

namespace QXGame;

/// <summary>Reports play, and keeps up to date what is known of the player. Nothing is recorded yet.</summary>
public sealed class Analytics : Singleton<Analytics>
{
    public void Init()
    {
        GameEvent.CoinChanged.Watch(ApplyUserCoinProperty, this);
        GameEvent.ThemeChanged.Watch(static () => PelkoSDKService.Instance.ApplyTheme(ThemeManager.Instance.CurrentTheme), this);
    }

    public void ApplyUserCoinProperty()
    {
    }
}
