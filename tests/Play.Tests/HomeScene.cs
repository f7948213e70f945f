using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The home page of a player who has come some way.</summary>
static class HomeScene
{
    /// <param name="level">As the player counts, from 1; the player has begun it.</param>
    public static void Open(Player player, Theme theme = Theme.Dark, int level = 42, long coins = 1240)
    {
        player.WaitForBoard();
        var store = PelkoProperty.Instance;
        store.SetInt(PropertyKey.General(DataPropertyKeys.LevelIndex), level - 1);
        store.SetInt(PropertyKey.General(DataPropertyKeys.LevelState), (int)MainLineState.InProgress);
        store.SetInt(PropertyKey.General(DataPropertyKeys.LevelHasProgress), 1);
        store.SetLong(PropertyKey.General(DataPropertyKeys.Coins), coins);
        GameProfile.Instance.Load();
        ThemeManager.Instance.CurrentTheme = theme;
        App.ChangeProcedure<QXHome>(true);
    }
}
