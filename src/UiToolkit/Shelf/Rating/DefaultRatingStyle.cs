using Engine;

namespace Pelko.UI;

/// <summary>What the toolkit's rating popup looks like and says, for hosts that draw one of their own.</summary>
public sealed class DefaultRatingStyle
{
    static readonly RatingSpec _words = new();

    public Template? RatingTemplate = PelkoApp.LoadObjectTemplate(RatingDefaults.RatingViewPath);
    public Sprite? backGroundImg;
    public Sprite? rootImg = PelkoApp.LoadSprite("patches/panel");
    public Sprite? iconCloseImg = PelkoApp.LoadSprite("icons/close");
    public Font? TitleFont;
    public Color TitleFontColor = Color.Black;
    public int TitleFontSize;
    public string TitleText = _words.TitleText;
    public Sprite? iconThumbImg = PelkoApp.LoadSprite("icons/cat_calm");
    public Sprite? iconThumbChildImg;
    public Font? ThanksFont;
    public Color ThanksFontColor = Color.Black;
    public int ThanksFontSize;
    public string ThanksTitleText = _words.ThanksTitleText;
    public string ThanksInfoText = _words.ThanksInfoText;
    public Color InputFontColor = Color.Black;
    public Color PlaceholderFontColor = Color.Black;
    public string PlaceholderText = _words.PlaceholderText;
    public Sprite? tmpInputImg = PelkoApp.LoadSprite("patches/row");
    public Sprite? inputMsgImg = PelkoApp.LoadSprite("patches/row");
    public Sprite? iconHeartImg = PelkoApp.LoadSprite("icons/heart_on");
    public Sprite? iconHearChildImg;
    public Color ButtonFontColor = Color.White;
    public Color ButtonImageColor = Color.Parse("#008B54");
    public Sprite? btnSubmitImg = PelkoApp.LoadSprite("patches/main_button");
    public Sprite? btnSubmitBgImg;
    public Sprite? btnSubmitOutlineImg;
    public Sprite? btnOkImg = PelkoApp.LoadSprite("patches/main_button");
    public Sprite? btnOkBgImg;
    public Sprite? btnOkOutlineImg;
    public string SubmitText = _words.SubmitText;
    public string OkText = _words.OkText;
    public Color StarOnImageColor = Color.White;
    public Color StarOffImageColor = Color.White;
    public Sprite? StarOnImage = PelkoApp.LoadSprite("icons/star_on");
    public Sprite? StarOffImage = PelkoApp.LoadSprite("icons/star_off");
    public string LowStarTitleText = _words.LowStarTitleText;
    public string LowStarInfoText = _words.LowStarInfoText;
    public string HeightStarTitleText = _words.HighStarTitleText;
    public string HeightStarInfoText = _words.HighStarInfoText;
}
