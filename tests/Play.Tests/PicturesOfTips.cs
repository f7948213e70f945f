using System.Numerics;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Bubbles that point at something.</summary>
static partial class Pictures
{
    static void TipsBelow(Player player) => Tell(player, 3, "btn_home");

    static void TipsAbove(Player player) => Tell(player, 7, "btn_hash");

    static void Tell(Player player, int level, string button)
    {
        player.GoToLevel(level);
        player.Wait(1);
        var place = Player.Find(button)!.PointToWorld(new Vector2(0, -48));
        App.UI.OpenSync<TipsPopup>(new Vector3(place, 0), "You can always come back here");
        player.Wait(0.5);
    }
}
