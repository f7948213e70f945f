/*
 * Plays up to the rating question during a level and to what its stars lead to: the advice panel
 * for three or four, the thanks for five. Rate does the common part, from the SDK's details to the
 * tap on a star.
 */
using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The question for a rating, and where its stars lead.</summary>
static partial class Pictures
{
    static void RatingDark(Player player) => Rate(player, Theme.Dark, 0);

    static void RatingLight(Player player) => Rate(player, Theme.Light, 0);

    static void RatingAdvice(Player player)
    {
        Rate(player, Theme.Dark, 3);
        player.Tap("cg_panel_advice/input");
        player.Type("The boards are lovely.\nMore kittens, please!");
    }

    static void RatingAdviceArabic(Player player)
    {
        player.WaitForBoard();
        Engine.Localization.Language = "ar";
        Rate(player, Theme.Light, 4);
    }

    static void RatingThanks(Player player) => Rate(player, Theme.Light, 5);

    static void Rate(Player player, Theme theme, int star)
    {
        PelkoSdk.Details = new AppDetails { EmailUrl = "help@example.com" };
        PlayLevel(player, theme);
        App.UI.OpenSync<RateUIView>();
        player.Wait(0.5);
        // Zero means no star: the question itself stays, seen after 0.5 and 0.6 seconds, 1.1 in
        // all.
        if (star > 0)
            player.Tap($"cg_panel_rating/stars/star{star}");
        player.Wait(0.6);
    }
}
