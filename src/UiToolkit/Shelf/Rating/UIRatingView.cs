using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>Asks how the player likes the game: five stars lead to thanks, fewer to a page for a comment.</summary>
public partial class UIRatingView : PopupBase
{
    public const int RATING_STATE_ENTER = 1, RATING_STATE_FEEDBACK = 2, RATING_STATE_THANKS = 3;

    const string EMOJI_CRY = "😆", EMOJI_HAPPY = "😀";
    const string Enter = "panel/rating", Feedback = "panel/feedback", Thanks = "panel/thanks";
    const int AllStars = 5;

    /// <summary>How long all stars are seen before the thanks.</summary>
    const float AllStarsSeconds = 0.5f;

    [At(Enter)] public CanvasGroup nodeRating = null!;
    [At(Enter + "/title")] public AutoSizeText ratingTitleTxt = null!;
    [At(Enter + "/picture")] public Image iconThumbImg = null!;
    [At(Enter + "/picture/icon")] public Image iconThumbChildImage = null!;
    [At(Enter + "/stars")] public UIRatingStars uiStars1 = null!;

    [At(Feedback)] public CanvasGroup nodeLowStar = null!;
    [At(Feedback + "/title")] public AutoSizeText lowStarTitleTxt = null!;
    [At(Feedback + "/stars")] public UIRatingStars uiStars2 = null!;
    [At(Feedback + "/summary")] public AutoSizeText lowStarInfoTxt = null!;
    [At(Feedback + "/input")] public TextField inputMsg = null!;
    [At(Feedback + "/input")] public Image inputMsgImg = null!;
    [At(Feedback + "/input/hint")] public Text placeholderTxt = null!;
    [At(Feedback + "/submit")] public PelkoButton submitBtn = null!;
    [At(Feedback + "/submit/outline")] public Image btnSubmitOutlineImage = null!;

    [At(Thanks)] public CanvasGroup nodeThanks = null!;
    [At(Thanks + "/title")] public AutoSizeText thanksTitleTxt = null!;
    [At(Thanks + "/picture")] public Image iconHeartImg = null!;
    [At(Thanks + "/picture/icon")] public Image iconHeartChildImage = null!;
    [At(Thanks + "/summary")] public AutoSizeText thanksInfoTxt = null!;
    [At(Thanks + "/ok")] public PelkoButton okBtn = null!;
    [At(Thanks + "/ok/outline")] public Image btnOkOutlineImage = null!;

    PelkoRatingProps _props = new();

    /// <summary>-1 until a star is chosen.</summary>
    int _ratingValue = -1;
    int _curState;
    Vector2 _startPos;

    /// <summary>All stars were given, and the player is thanked.</summary>
    public event Action? Thanked;

    /// <summary>The player has closed it, and it goes now.</summary>
    public event Action? Dismissed;

    /// <summary>Laid out from the right: as the language is read, until the host says otherwise.</summary>
    public bool IsRTL { get; set; }

    /// <summary>Which page is shown; 0 before the first one.</summary>
    public int State
    {
        get => _curState;
        set
        {
            bool isAnimated = IsAnimated(value);
            _curState = value;
            var pages = Pages;
            for (int i = 0; i < pages.Length; i++)
                pages[i].Node.Active = i + RATING_STATE_ENTER == value;
            ShowPage(isAnimated);
        }
    }

    CanvasGroup[] Pages => [nodeRating, nodeLowStar, nodeThanks];

    /// <summary>Where nothing of it is seen any more.</summary>
    Vector2 Below => _startPos - new Vector2(0, Screen.Height / 2f);

    AutoSizeText[] Texts => [ratingTitleTxt, lowStarTitleTxt, lowStarInfoTxt, thanksTitleTxt, thanksInfoTxt];

    /// <param name="onOk">Gets the stars and the comment, like <paramref name="onSubmit"/>.</param>
    public void Init(PelkoRatingProps props, Action<int, string> onOk, Action<int, string> onSubmit)
    {
        _props = props;
        AutoSizeTextProps?[] words = [props.step1Title, props.step2BadTitle, props.step2BadSummary, props.thankYouTitle, props.thankYouSummary];
        for (int i = 0; i < words.Length; i++)
            Texts[i].Init(words[i]);
        placeholderTxt.Value = PelkoApp.GetText(props.inputHint) ?? "";
        okBtn.Init(props.thankYouButtonText);
        submitBtn.Init(props.submitButtonText);
        uiStars1.OnValueChanged = uiStars2.OnValueChanged = Choose;
        State = RATING_STATE_ENTER;
        closeButton.AddListener(SlideOut);
        okBtn.OnClick += () => onOk(_ratingValue, inputMsg.Value);
        submitBtn.OnClick += () => onSubmit(_ratingValue, inputMsg.Value);
    }

    public sealed override void Open()
    {
        Refresh();
        UpdateLayout();
        OnOpen();
    }

    public void Refresh()
    {
        foreach (var text in Texts)
            text.Refresh();
        submitBtn.Refresh();
        okBtn.Refresh();
        ShowPage(isAnimated: false);
    }

    /// <summary>Follows <see cref="IsRTL"/>.</summary>
    public void UpdateLayout()
    {
        PlaceCloseButton(IsRTL);
        uiStars1.IsRTL = uiStars2.IsRTL = IsRTL;
        inputMsg.text.Align = placeholderTxt.Align = IsRTL ? TextAlign.TopRight : TextAlign.TopLeft;
    }

    /// <summary>Lets the popup come up from below.</summary>
    public void OnOpen()
    {
        Tween.KillAll(panel);
        panel.AnchoredPosition = Below;
        new Sequence(panel).Append(panel.AnchorTo(_startPos + new Vector2(0, 30), 0.25f).Ease(Ease.OutSine)).Append(panel.AnchorTo(_startPos, 0.25f));
    }

    /// <summary>Lets it sink, and ends it there.</summary>
    public void SlideOut()
    {
        Tween.KillAll(panel);
        panel.AnchorTo(Below, 0.3f).Ease(Ease.InSine).OnComplete(() =>
        {
            Isolated.Raise(Dismissed);
            Node.Destroy();
        });
    }

    /// <summary>Whether a page comes softly.</summary>
    protected virtual bool IsAnimated(int state) => false;

    protected override void OnWake() => (_startPos, IsRTL) = (panel.AnchoredPosition, PelkoUIRoot.Instance.IsRtl);

    void Choose(int star)
    {
        if (star == _ratingValue)
            return;
        Log.D($"get star: {star}");
        _ratingValue = star;
        if (_curState == RATING_STATE_THANKS)
            return;
        if (star < AllStars)
            AskForComment();
        else if (_curState == RATING_STATE_FEEDBACK)
            Thank();
        else
            Tween.Wait(this, AllStarsSeconds, () =>
            {
                if (_curState == RATING_STATE_ENTER)
                    Thank();
            });
    }

    void AskForComment()
    {
        bool isGood = _ratingValue > 3;
        var (title, summary, emoji) = isGood ? (_props.step2GoodTitle, _props.step2GoodSummary, EMOJI_HAPPY) : (_props.step2BadTitle, _props.step2BadSummary, EMOJI_CRY);
        var words = PelkoApp.GetText(title.textContentKey);
        lowStarTitleTxt.textContentKey = IsRTL ? $"{emoji} {words}" : $"{words} {emoji}";
        lowStarInfoTxt.textContentKey = summary.textContentKey;
        lowStarTitleTxt.Refresh();
        lowStarInfoTxt.Refresh();
        uiStars2.Value = _ratingValue;
        State = RATING_STATE_FEEDBACK;
    }

    void Thank()
    {
        State = RATING_STATE_THANKS;
        Isolated.Raise(Thanked);
    }

    void ShowPage(bool isAnimated)
    {
        if (Pages.ElementAtOrDefault(_curState - RATING_STATE_ENTER) is not { } page)
            return;
        var size = new Vector2(page.Node.Rect!.Width, page.Node.Rect.Height);
        page.Alpha = isAnimated ? 0 : 1;
        if (!isAnimated)
        {
            panel.SizeDelta = size;
            return;
        }
        page.FadeTo(1, 0.3f);
        Tween.To(panel, static rect => rect.SizeDelta, size, 0.15f, static (rect, now) => rect.SizeDelta = now);
    }
}
