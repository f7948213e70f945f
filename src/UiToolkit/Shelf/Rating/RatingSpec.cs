using Engine;

namespace Pelko.UI;

/// <summary>What the first rating popup says and looks like. Texts are shown as they are; sprites are the host's, and without a name the template's.</summary>
public sealed class RatingSpec
{
    /// <summary>What the popup lies on.</summary>
    public Node? Container;
    public string IconClose = "";
    public string IconStarOn = "", IconStarOff = "";
    public string ImgPanelBg = "", ImgPanelContentBg = "";
    public string IconThumb = "", IconHeart = "";
    public string IconButtonSubmit = "", IconButtonSubmitOutline = "";
    public string IconButtonOk = "", IconButtonOkOutline = "";
    public string TitleText = "How would you rate us?";
    public string ThanksTitleText = "Thank you";
    public string ThanksInfoText = "Your support really means a lot.";

    /// <summary>For up to three stars.</summary>
    public string LowStarTitleText = "Sorry to hear that";
    public string LowStarInfoText = "Please tell us what’s wrong.\nIt will help us make the game better!";
    public string HighStarTitleText = "Thank you";
    public string HighStarInfoText = "Please leave your opinion .\n It will help us make the game better!";
    public string PlaceholderText = "Write a comment";
    public string SubmitText = "Submit";
    public string OkText = "OK";
    public bool IsRTL;

    /// <summary>Where comments go when nobody else hears them.</summary>
    public string SupportEmail = "", MailTitle = "", MailBody = "";
}

/// <summary>Names under which a host may keep its sprites for a <see cref="RatingSpec"/>.</summary>
public static class RatingDefaults
{
    public const string RatingViewPath = "rating/pelko_rating";
    public const string IconClose = "ic_close";
    public const string RatingIconStarOn = "ic_rating_star_on";
    public const string RatingIconStarOff = "ic_rating_star_off";
    public const string RatingIconThumb = "ic_rating_thumb";
    public const string RatingImagePopupBackground = "rating_popup_background";
    public const string RatingPanelBg = "rating_panel_bg";
    public const string RatingPanelContentBg = "rating_panel_content_bg";
}
