using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// Leads from star to star and page to page. Each question is answered once, however it ends. Advice is asked for only where
/// there is an address for it.
/// </summary>
public sealed class RateUILogic(RateUIView view) : BaseLogic
{
    public enum RateState
    {
        rate,
        advice,
        finish,
    }

    RateState _state;

    /// <summary>0 until a star is chosen.</summary>
    int _rateStar;
    bool _isAnswered, _isShowOfficialRate;

    protected override void Initialize() { }

    protected override void OnBeforeStart()
    {
        RateUIView.CloseBtnClick.Add(Close, this);
        RateUIView.SubmitBtnClick.Add(() => Submit().Forget(), this);
        RateUIView.OKBtnClick.Add(Leave, this);
        RateUIView.OnRateStarValueChanged.Add(OnRateStar, this);
        RateUIView.OnAdviceStarValueChanged.Add(OnAdviceStar, this);
    }

    protected override void OnEnter() => view.ShowRatePanel(false);

    protected override void OnRefresh() { }

    protected override void OnDeviceBack()
    {
        if (_state == RateState.finish)
            Leave();
        else
            Close();
    }

    protected override void OnExit() { }

    void OnRateStar(int star)
    {
        if (_state != RateState.rate)
            return;
        view.SyncRatingStar2Value(star);
        OnAdviceStar(star);
        if (_state == RateState.advice)
            view.ShowAdvicePanel(true);
    }

    void OnAdviceStar(int star)
    {
        if (_state == RateState.finish)
            return;
        _rateStar = star;
        _isShowOfficialRate = star > 4;
        if (_isShowOfficialRate || PelkoSdk.Details.EmailUrl == "")
        {
            Thank(true);
            return;
        }
        _state = RateState.advice;
        view.SetAdvicePanelContent(star);
    }

    /// <summary>Where there is no mail program, the player keeps what they wrote.</summary>
    async Task Submit()
    {
        var account = AccountDataStore.Instance;
        bool isSent = await FuncUtil.SendMailByMailApp(
            [PelkoSdk.Details.EmailUrl], $"Feedback(*{_rateStar})-Maze Tumult (A{VersionManager.Instance.GetAppVersion()})", view.GetAdviceContent(),
            GameProfile.Instance.ToString(), account.Uid ?? "", account.CurrentDevice?.DeviceId ?? "");
        if (isSent && _state == RateState.advice)
            Thank(false);
    }

    void Thank(bool playAnim)
    {
        _state = RateState.finish;
        Answer();
        view.ShowThankPanel(playAnim);
    }

    /// <summary>Whoever gave all stars is asked to give them in the store too, a little later.</summary>
    void Leave()
    {
        view.ClosePanel();
        if (_isShowOfficialRate)
            Utility.Timer.SetTimeout(RemoteConfigsManager.Instance.GetConfig<RatingConfig>().call_iar_gap * 1000, PelkoRating.Instance.ShowRating);
    }

    void Close()
    {
        view.ClosePanel();
        Answer();
    }

    void Answer()
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        RatingManager.Instance.AfterShowRating(_rateStar);
    }
}
