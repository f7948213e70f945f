using Engine;

namespace Pelko.UI;

/// <summary>Asks for a rating and a comment, and tells a callback. The popup goes by itself.</summary>
public sealed class RatingController
{
    RatingSpec _spec = new();
    Action<int, string> _ratingCallback = static (_, _) => { };

    public UIRatingViewV1? View { get; private set; }

    /// <param name="onEvent">Gets the stars and the comment. Without it a mail to the support is written to the log.</param>
    public void Show(RatingSpec? spec, Action<int, string>? onEvent = null, Action? onClosed = null)
    {
        _spec = spec ?? new RatingSpec();
        if (_spec.Container is null)
        {
            Log.E("UI Root is null, please find a canvas as root");
            return;
        }
        View = PelkoAssetManager.GetComponent<UIRatingViewV1>(RatingDefaults.RatingViewPath, _spec.Container);
        if (View is null)
        {
            Log.E("load settings prefab fail!");
            return;
        }
        View.Closed += onClosed;
        View.Thanked += () => _ratingCallback(5, "");
        View.Init(GetProps(_spec), (_, _) => View.SlideOut(), Submit);
        InitWithData(onEvent);
        View.Open();
        SetSprites(View);
    }

    /// <summary>Has somebody else hear the answer.</summary>
    public void InitWithData(Action<int, string>? onEvent = null)
    {
        _ratingCallback = onEvent ?? WriteMail;
        View?.IsRTL = _spec.IsRTL;
        View?.UpdateLayout();
    }

    public void Close() => View?.Node.Destroy();

    static AutoSizeTextProps Say(string words) => new() { textContentKey = words };

    static PelkoRatingProps GetProps(RatingSpec spec) => new()
    {
        step1Title = Say(spec.TitleText),
        step2BadTitle = Say(spec.LowStarTitleText),
        step2BadSummary = Say(spec.LowStarInfoText),
        step2GoodTitle = Say(spec.HighStarTitleText),
        step2GoodSummary = Say(spec.HighStarInfoText),
        thankYouTitle = Say(spec.ThanksTitleText),
        thankYouSummary = Say(spec.ThanksInfoText),
        inputHint = spec.PlaceholderText,
        submitButtonText = new() { actionKey = spec.SubmitText },
        thankYouButtonText = new() { actionKey = spec.OkText },
    };

    static Sprite? Load(string name)
    {
        if (name == "")
            return null;
        var sprite = PelkoApp.LoadSprite(name);
        if (sprite is null)
            Log.E($"Fail to load sprite: {name}");
        return sprite;
    }

    void SetSprites(UIRatingViewV1 view) => view.SetSprite(
        Load(_spec.ImgPanelBg), Load(_spec.ImgPanelContentBg), Load(_spec.IconStarOn), Load(_spec.IconStarOff), Load(_spec.IconThumb), Load(_spec.IconHeart), Load(_spec.IconClose),
        Load(_spec.IconButtonSubmit), Load(_spec.IconButtonSubmitOutline), Load(_spec.IconButtonOk), Load(_spec.IconButtonOkOutline));

    void Submit(int star, string message)
    {
        _ratingCallback(star, message);
        View?.State = UIRatingView.RATING_STATE_THANKS;
    }

    void WriteMail(int stars, string message)
    {
        Log.D($"OnRatingFlow: stars={stars}, message={message}");
        if (stars == 5 || message == "" || _spec.SupportEmail == "")
            return;
        var title = _spec.MailTitle == "" ? "Game Feedback" : _spec.MailTitle;
        var body = _spec.MailBody == ""
            ? $"{message}\n\n\n\n________\n\nPlease Do Not Modify This\n\nStars: {stars}\n\nModel: {Device.Model}\n\nOS: {Device.System}\n\n________"
            : _spec.MailBody;
        Log.D($"Send email to:{_spec.SupportEmail}, title={title},  body={body}");
    }
}
