using Engine;
using Pelko.UI;
using TQ;

namespace QXGame;

/// <summary>
/// Asks how the player likes the game: five stars lead to thanks, fewer to a page for advice. Opened with what to do once it has
/// closed.
/// </summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/RateUIView")]
public sealed class RateUIView : QxUIView
{
    public static readonly Event CloseBtnClick = new("RateUIViewCloseBtnClick");
    public static readonly Event SubmitBtnClick = new("RateUIViewSubmitBtnClick");
    public static readonly Event OKBtnClick = new("RateUIViewOKBtnClick");

    /// <summary>How many stars are lit, on the first page and on the one for advice.</summary>
    public static readonly Event<int> OnRateStarValueChanged = new("RateUIViewOnRateStarValueChanged");

    /// <inheritdoc cref="OnRateStarValueChanged"/>
    public static readonly Event<int> OnAdviceStarValueChanged = new("RateUIViewOnAdviceStarValueChanged");

    /// <summary>How long the last star is seen before the page changes. Whoever taps another one meanwhile means that one.</summary>
    const float StarSeconds = 0.15f;
    const float FadeSeconds = 0.3f;
    const string Rating = "root/cg_panel_rating", Advice = "root/cg_panel_advice", Thanks = "root/cg_panel_thanks";

    [At("root/panel")] Rect _panel = null!;
    [At(Rating)] CanvasGroup cg_panel_rating = null!;
    [At(Rating + "/btn_rating_close")] Button btn_rating_close = null!;
    [At(Rating + "/stars")] UIRatingStars _ratingStars1 = null!;

    [At(Advice)] CanvasGroup cg_panel_advice = null!;
    [At(Advice + "/btn_advice_close")] Button btn_advice_close = null!;
    [At(Advice + "/title/txt_sorry")] Text txt_sorry = null!;
    [At(Advice + "/title/txt_thanks")] Text txt_thanks = null!;
    [At(Advice + "/stars")] UIRatingStars _ratingStars2 = null!;
    [At(Advice + "/txt_lowstar_info")] Text txt_lowstar_info = null!;
    [At(Advice + "/input")] TextField _adviceInputField = null!;
    [At(Advice + "/btn_submit")] Button btn_submit = null!;

    [At(Thanks)] CanvasGroup cg_panel_thanks = null!;
    [At(Thanks + "/btn_thank_close")] Button btn_thank_close = null!;
    [At(Thanks + "/btn_ok")] Button btn_ok = null!;

    Tween _starToTell;
    Action? _closeAction;
    bool _isClosing;

    public void ShowRatePanel(bool playAnim) => ShowPanel(cg_panel_rating, playAnim);

    public void ShowAdvicePanel(bool playAnim) => ShowPanel(cg_panel_advice, playAnim);

    public void ShowThankPanel(bool playAnim) => ShowPanel(cg_panel_thanks, playAnim);

    /// <summary>Harmless while it closes already.</summary>
    public void ClosePanel()
    {
        if (_isClosing)
            return;
        _isClosing = true;
        App.UI.Close<RateUIView>(_closeAction);
    }

    /// <summary>Lights the same stars on the page for advice.</summary>
    public void SyncRatingStar2Value(int star)
    {
        if (_ratingStars2.Value != star)
            _ratingStars2.Value = star;
    }

    public void SetAdvicePanelContent(int star)
    {
        bool isContent = star >= 4;
        txt_thanks.Node.Active = isContent;
        txt_sorry.Node.Active = !isContent;
        txt_lowstar_info.Term = isContent ? QxTranslationKey.RateAdviceThankDesc : QxTranslationKey.RateAdviceSorryDesc;
    }

    public string GetAdviceContent() => _adviceInputField.Value;

    protected override BaseLogic CreateLogic(object?[] args)
    {
        _closeAction = args is [Action action, ..] ? action : null;
        return new RateUILogic(this);
    }

    protected override void OnBeforeStart()
    {
        base.OnBeforeStart();
        QxAdsManager.Instance.HideBanner();
        foreach (var (button, click) in ((Button, Event)[])
            [(btn_rating_close, CloseBtnClick), (btn_advice_close, CloseBtnClick), (btn_submit, SubmitBtnClick), (btn_ok, OKBtnClick), (btn_thank_close, OKBtnClick)])
            UIUtil.AddSafeButtonListener(button, () => click.Raise());
        _ratingStars1.OnValueChanged = star => TellSoon(OnRateStarValueChanged, star);
        _ratingStars2.OnValueChanged = star =>
        {
            TellSoon(OnAdviceStarValueChanged, star);
            // Only five lead to another page and have to be seen before.
            if (star < 5)
                _starToTell.Complete();
        };
    }

    protected override void OnExit()
    {
        QxAdsManager.Instance.ShowBanner(QxAdsManager.MainScene);
        base.OnExit();
    }

    void TellSoon(Event<int> changed, int star)
    {
        _starToTell.Kill();
        _starToTell = Tween.Wait(this, StarSeconds, () => changed.Raise(star));
    }

    /// <summary>The panel stays and takes the page's size; what was on it makes way.</summary>
    void ShowPanel(CanvasGroup shown, bool playAnim)
    {
        const float Change = FadeSeconds / 3;
        CanvasGroup[] pages = [cg_panel_rating, cg_panel_advice, cg_panel_thanks];
        foreach (var page in pages.Where(page => page != shown))
            page.FadeTo(0, Change).OnComplete(() => page.Node.Active = false);
        shown.Node.Active = true;
        shown.Alpha = 0;
        shown.FadeTo(1, FadeSeconds - Change).After(Change);
        var place = shown.Node.Rect!;
        _panel.AnchorTo(place.AnchoredPosition, FadeSeconds).Ease(Ease.OutCubic);
        Tween.Run(_panel, _panel.SizeDelta, place.SizeDelta, FadeSeconds, static (panel, size) => panel.SizeDelta = size).Ease(Ease.OutCubic);
        if (playAnim)
            return;
        foreach (var moved in (Component[])[.. pages, _panel])
            Tween.KillAll(moved, complete: true);
    }
}
