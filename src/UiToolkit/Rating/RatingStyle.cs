using Engine;

namespace Pelko.UI;

/// <summary>The looks and words of a rating popup, for hosts that build one of their own.</summary>
public interface IRatingStyle
{
    Template? RatingTemplate { get; set; }
    Sprite? backGroundImg { get; set; }
    Sprite? rootImg { get; set; }
    Sprite? iconCloseImg { get; set; }
    Font? TitleFont { get; set; }
    Color TitleFontColor { get; set; }
    int TitleFontSize { get; set; }
    string TitleText { get; set; }
    Sprite? iconThumbImg { get; set; }
    Sprite? iconThumbChildImg { get; set; }
    Font? ThanksFont { get; set; }
    Color ThanksFontColor { get; set; }
    int ThanksFontSize { get; set; }
    string ThanksTitleText { get; set; }
    string ThanksInfoText { get; set; }
    Color InputFontColor { get; set; }
    Color PlaceholderFontColor { get; set; }
    string PlaceholderText { get; set; }
    Sprite? tmpInputImg { get; set; }
    Sprite? inputMsgImg { get; set; }
    Sprite? iconHeartImg { get; set; }
    Sprite? iconHearChildImg { get; set; }
    Color ButtonFontColor { get; set; }
    Color ButtonImageColor { get; set; }
    Sprite? btnSubmitImg { get; set; }
    Sprite? btnSubmitBgImg { get; set; }
    Sprite? btnSubmitOutlineImg { get; set; }
    Sprite? btnOkImg { get; set; }
    Sprite? btnOkBgImg { get; set; }
    Sprite? btnOkOutlineImg { get; set; }
    string SubmitText { get; set; }
    string OkText { get; set; }
    Color StarOnImageColor { get; set; }
    Color StarOffImageColor { get; set; }
    Sprite? StarOnImage { get; set; }
    Sprite? StarOffImage { get; set; }
    string LowStarTitleText { get; set; }
    string LowStarInfoText { get; set; }
    string HeightStarTitleText { get; set; }
    string HeightStarInfoText { get; set; }
}

/// <summary>What the toolkit's own popup looks like and says.</summary>
public sealed class DefaultRatingStyle : IRatingStyle
{
    static readonly RatingSpec _words = RatingSpec.Default();

    public Template? RatingTemplate { get; set; } = PelkoAssetManager.Instance.LoadTemplate(RatingDefaults.RatingViewPath);
    public Sprite? backGroundImg { get; set; }
    public Sprite? rootImg { get; set; } = PelkoApp.LoadSprite("patches/panel");
    public Sprite? iconCloseImg { get; set; } = PelkoApp.LoadSprite("icons/close");
    public Font? TitleFont { get; set; }
    public Color TitleFontColor { get; set; } = Color.Black;
    public int TitleFontSize { get; set; }
    public string TitleText { get; set; } = _words.TitleText;
    public Sprite? iconThumbImg { get; set; } = PelkoApp.LoadSprite("icons/cat_calm");
    public Sprite? iconThumbChildImg { get; set; }
    public Font? ThanksFont { get; set; }
    public Color ThanksFontColor { get; set; } = Color.Black;
    public int ThanksFontSize { get; set; }
    public string ThanksTitleText { get; set; } = _words.ThanksTitleText;
    public string ThanksInfoText { get; set; } = _words.ThanksInfoText;
    public Color InputFontColor { get; set; } = Color.Black;
    public Color PlaceholderFontColor { get; set; } = Color.Black;
    public string PlaceholderText { get; set; } = _words.PlaceholderText;
    public Sprite? tmpInputImg { get; set; } = PelkoApp.LoadSprite("patches/row");
    public Sprite? inputMsgImg { get; set; } = PelkoApp.LoadSprite("patches/row");
    public Sprite? iconHeartImg { get; set; } = PelkoApp.LoadSprite("icons/heart_on");
    public Sprite? iconHearChildImg { get; set; }
    public Color ButtonFontColor { get; set; } = Color.White;
    public Color ButtonImageColor { get; set; } = Color.Parse("#008B54");
    public Sprite? btnSubmitImg { get; set; } = PelkoApp.LoadSprite("patches/main_button");
    public Sprite? btnSubmitBgImg { get; set; }
    public Sprite? btnSubmitOutlineImg { get; set; }
    public Sprite? btnOkImg { get; set; } = PelkoApp.LoadSprite("patches/main_button");
    public Sprite? btnOkBgImg { get; set; }
    public Sprite? btnOkOutlineImg { get; set; }
    public string SubmitText { get; set; } = _words.SubmitText;
    public string OkText { get; set; } = _words.OkText;
    public Color StarOnImageColor { get; set; } = Color.White;
    public Color StarOffImageColor { get; set; } = Color.White;
    public Sprite? StarOnImage { get; set; } = PelkoApp.LoadSprite("icons/star_on");
    public Sprite? StarOffImage { get; set; } = PelkoApp.LoadSprite("icons/star_off");
    public string LowStarTitleText { get; set; } = _words.LowStarTitleText;
    public string LowStarInfoText { get; set; } = _words.LowStarInfoText;
    public string HeightStarTitleText { get; set; } = _words.HighStarTitleText;
    public string HeightStarInfoText { get; set; } = _words.HighStarInfoText;
}
