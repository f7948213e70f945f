/*
 * Opens a rating popup by name in the gallery, taps a star and waits for what follows. Two to four
 * stars lead to the comment, five to the thanks, so the star chosen decides which picture comes
 * out.
 */
using QXGame;

namespace Play.Tests;

/// <summary>Where the stars of the toolkit's rating popups lead.</summary>
static partial class Pictures
{
    static void RatingPopupComment(Player player)
    {
        RateInPopup(player, "RatingPopup", 3);
        // The input has to be tapped first, so that the typing goes to it.
        player.Tap("feedback/input");
        player.Type("The boards are lovely.\nMore kittens, please!");
    }

    static void RatingPopupCommentArabic(Player player) => RateInPopup(player, "RatingPopup", 4, Theme.Light, "ar");

    static void RatingPopupThanks(Player player) => RateInPopup(player, "RatingPopup", 5);

    static void RatingPopupV1Comment(Player player) => RateInPopup(player, "RatingPopupV1", 2, Theme.Light);

    static void RatingPopupV1Thanks(Player player) => RateInPopup(player, "RatingPopupV1", 5, Theme.Light);

    static void RateInPopup(Player player, string page, int star, Theme theme = Theme.Dark, string language = "en")
    {
        Gallery.Show(player, page, theme, language);
        player.Tap($"rating/stars/star{star}");
        player.Wait(1);
    }
}
