using System.Globalization;
using System.Numerics;
using Engine;
using Levels;
using Pelko.VFX;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>What players play for, also frame by frame: those pictures bear the seconds since the last tap.</summary>
static partial class Pictures
{
    static void Coins(Player player) => Film(player, 11, Theme.Dark, nameof(Coins), 8);

    static void CoinsLight(Player player) => Film(player, 14, Theme.Light, nameof(CoinsLight), 8);

    static void Kitten(Player player) => Film(player, 15, Theme.Light, nameof(Kitten), 8);

    static void KittenDark(Player player) => Film(player, 27, Theme.Dark, nameof(KittenDark), 8);

    static void Kittens(Player player) => Film(player, 351, Theme.Dark, nameof(Kittens), 8);

    static void LevelPicture(Player player)
    {
        player.WaitForStart();
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().show_level_thumbnail = true;
        Film(player, 12, Theme.Dark, nameof(LevelPicture), 3);
        player.Tap("LevelCompletedPopup/root/btn_continue");
        Film(player, nameof(LevelPicture) + "Continue", 3);
    }

    static void MoreCoins(Player player)
    {
        player.GoToLevel(11);
        LevelWorld.Instance.PlayLevel(new Level(11), null, new PlayOptions
        {
            Extra = new Dictionary<string, string> { ["reward_coins"] = "50", ["reward_coins_rv"] = "100" },
        });
        player.WaitForBoard();
        player.ClearBoard();
        player.See("LevelMultiplyRewardView");
        player.Wait(2);
    }

    static void Stars(Player player)
    {
        player.GoToLevel(3);
        var stars = Packages.Find<Template>("Shared/FlyingStars").Instantiate(Scene.Find("UIRoot/Root")).GetAll<FlyingItemController>()[0];
        stars.StartFlying(8, stars.Node.PointToWorld(new Vector2(-448, 860)), Ease.InCubic);
        player.Wait(1.3);
    }

    static void HintDark(Player player) => OfferHint(player, Theme.Dark);

    static void HintLight(Player player) => OfferHint(player, Theme.Light);

    static void Praise(Player player)
    {
        AllowPraise(player);
        for (int i = 0; i < 4; i++)
            player.TapArrow(BoardPlay.FindArrow(true));
        player.Wait(0.4);
    }

    static void PraiseAtTheLastHeart(Player player)
    {
        AllowPraise(player);
        while (LevelContext.Instance!.Lives > 1)
            player.LoseLife();
    }

    static void AllowPraise(Player player)
    {
        player.WaitForStart();
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().positive_reinforcement = true;
        player.GoToLevel(30);
    }

    static void OfferHint(Player player, Theme theme)
    {
        player.WaitForStart();
        ThemeManager.Instance.CurrentTheme = theme;
        player.GoToLevel(30);
        App.UI.OpenSync<GetHintPopup>();
        player.Wait(0.6);
    }

    static void Film(Player player, int level, Theme theme, string name, double seconds)
    {
        player.WaitForStart();
        ThemeManager.Instance.CurrentTheme = theme;
        player.GoToLevel(level);
        GameProfile.Instance.RatingProfile.ShowedRating(turnOffRate: true);
        player.ClearBoard();
        Film(player, name, seconds);
    }

    static void Film(Player player, string name, double seconds)
    {
        for (double now = 0; now < seconds; now += 0.1)
        {
            player.SavePicture(Path.Combine("pictures", string.Create(CultureInfo.InvariantCulture, $"{name}-{now:F1}.png")));
            player.Wait(0.1);
        }
    }
}
