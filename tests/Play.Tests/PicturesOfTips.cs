using System.Numerics;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Bubbles that point at something.</summary>
static partial class Pictures
{
    const string Tip = "You can always come back here";

    static void TipsBelow(Player player) => Tell(player, 3, "btn_home", Tip);

    static void TipsAbove(Player player) => Tell(player, 7, "btn_hash", Tip);

    static void TipsLong(Player player) => Tell(player, 7, "btn_hash", $"{Tip}, whenever you like. {Tip}, and nothing that you have reached is lost.");

    static void Tell(Player player, int level, string button, string text)
    {
        player.GoToLevel(level);
        player.Wait(1);
        var place = Player.Find(button)!.PointToWorld(new Vector2(0, -48));
        App.UI.OpenSync<TipsPopup>(new Vector3(place, 0), text);
        player.Wait(0.5);
    }
}
