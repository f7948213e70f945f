using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>What lies over the board while a level is played. Opened with <see cref="InGameViewParams"/>.</summary>
[UIView(UILayer.BaseLayer, "Assets/QXGame/Bundles/UI/InGameView")]
public sealed partial class InGameView : PlayView
{
    /// <summary>What the view shows. The view keeps the object up to date, as it is opened with it again whenever it is uncovered.</summary>
    public sealed class InGameViewParams
    {
        public int levelIndex;
        public Level? level;
        public int difficulty;
        public int maxLivesCount;
        public int livesCount;

        /// <summary>There is no level left to play.</summary>
        public bool showComingSoon;
        public bool playEnterAnim;
    }

    const string Area = "root/safe_area/", Content = Area + "top/revertAdapt/bar/content/";
    const float ButtonCooldown = 0.5f;
    const float Faint = 0.4f, FaintSeconds = 0.2f;

    /// <summary>Between the board's lower edge and the advertisement strip, in canvas units.</summary>
    const float BottomGap = 64;

    public Sprite settingIconDark = null!;
    public Sprite settingIconLight = null!;
    public HintParam hintParam = null!;

    [At(Area + "rect_midle")] Rect rect_midle = null!;
    [At(Area + "top/revertAdapt/bar/fade")] Image _ground = null!;
    [At(Content + "levelInfo/sld_level_progress")] Slider sld_level_progress = null!;
    [At(Content + "levelInfo/levelName/txt_level_name")] Text txt_level_name = null!;
    [At(Content + "trans_hearts")] Node trans_hearts = null!;
    [At(Content + "trans_hearts/obj_star_temp")] Node obj_star_temp = null!;
    [At(Content + "btn_theme")] Button btn_theme = null!;
    [At(Content + "btn_home")] Button btn_home = null!;
    [At(Content + "obj_notch")] Node obj_notch = null!;
    [At(Content + "obj_notch")] Animator _notchAnimator = null!;
    [At(Content + "obj_notch/txt_difficulty")] Text txt_difficulty = null!;
    [At(Area + "obj_coming_soon")] Node obj_coming_soon = null!;
    [At(Area + "rect_bottom")] Rect rect_bottom = null!;
    [At(Area + "rect_bottom/btn_hint")] Button btn_hint = null!;
    [At(Area + "rect_bottom/btn_hash")] Button btn_hash = null!;
    [At(Area + "rect_bottom/btn_hash/obj_hash_on")] Node obj_hash_on = null!;
    [At(Area + "rect_bottom/btn_hash/obj_hash_off")] Node obj_hash_off = null!;
    [At("root")] Node _rootObj = null!;
    [At(".")] Animator _animator = null!;
    [At(Content + "btn_home/icon")] Image _homeIcon = null!;
    [At(Content + "obj_notch/txt_difficulty")] Shadow _difficultyShadow = null!;

    InGameViewParams _viewParams = new();
    bool _hashOn;

    /// <summary>The level is lost, and the offer to go on is about to come: buttons don't answer.</summary>
    bool _refuseClick;

    bool _homeBtnAsSettings;

    /// <summary>Ends what is still to come when the view closes.</summary>
    readonly CancellationTokenSource _exit = new();

    public bool IsUiShown => _rootObj.Active;

    /// <summary>Shows or hides everything, whatever else goes on.</summary>
    public void ShowUi(bool show) => _rootObj.Active = show;

    /// <summary>For the tutorial, which points at it.</summary>
    public Node GetHashBtn() => btn_hash.Node;

    protected override BaseLogic CreateLogic(object?[] args) => new InGameViewLogic();

    protected override void AddEvent()
    {
        base.AddEvent();
        GameEvent.LevelStarted.Add(OnLevelStarted, this);
        GameEvent.LevelReadyToPlay.Add(OnLevelReadyToPlay, this);
        GameEvent.LevelFinished.Add(OnLevelFinished, this);
        GameEvent.PlayLevelSuccess.Add(ShowLevelSuccessPopup, this);
        GameEvent.LevelFailed.Add(OnLevelFailed, this);
        GameEvent.PlayLevelComingSoon.Add(OnComingSoon, this);
        GameEvent.UpdateInGameLivesCount.Add(OnLivesCount, this);
        GameEvent.LoseLivesInGame.Add(OnLoseLife, this);
        GameEvent.LevelInGameHint.Add(OnHint, this);
        GameEvent.UpdateInGameHashState.Add(OnHashState, this);
        GameEvent.LevelSegmentSuccessEscapeStarted.Add(OnEscape, this);
        GameEvent.LevelSegmentBeenBlocked.Add(OnBlocked, this);
        GameEvent.LevelSegmentClickWithScreenPos.Add(PraiseTap, this);
        GameEvent.LevelSegmentRemove.Add(_ => RefreshProgress(), this);
        GameEvent.TutorialViewShow.Add(() => LetGoHome(false), this);
        GameEvent.TutorialViewHide.Add(() => LetGoHome(true), this);
        GameEvent.RemoteConfigsUpdate.Add(OnRemoteConfigs, this);
        GameEvent.ThemeChanged.Add(RefreshTheme, this);
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        _hearts.Add(new Heart(obj_star_temp));
        LeaveRoomForBanner();
        AddListeners();
        RefreshTheme();
        TakeParams();
        Refresh();
        PlayEnter();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        TakeParams();
        Refresh();
    }

    protected override void OnDeviceBack() => btn_home.Click();

    protected override void OnExit()
    {
        _exit.Cancel();
        CancelTutorial();
        _hintTween?.Kill();
        base.OnExit();
    }

    static T Remote<T>() where T : BaseConfig => RemoteConfigsManager.Instance.GetConfig<T>();

    void TakeParams()
    {
        if (_args is [InGameViewParams given, ..])
            _viewParams = given;
    }

    void LeaveRoomForBanner()
    {
        float height = UIUtil.GetBannerHeightPx() / Get<Canvas>()!.ScaleFactor;
        rect_bottom.SizeDelta = rect_bottom.SizeDelta with { Y = height };
        rect_midle.SizeDelta = new(0, rect_midle.AnchoredPosition.Y - height - BottomGap);
    }

    void AddListeners()
    {
        _homeBtnAsSettings = !Remote<HomeConfig>().enable;
        btn_home.AddListener(InPlay(_homeBtnAsSettings ? OpenSettings : GoHome));
        btn_hash.AddListener(InPlay(ToggleHash));
        UIUtil.AddSafeListener(btn_theme, InPlay(SwitchTheme), ButtonCooldown);
        UIUtil.AddSafeListener(btn_hint, InPlay(TakeHint), ButtonCooldown);
    }

    /// <summary>Every click is heard and felt; what it asks for happens only while play goes on.</summary>
    Action InPlay(Action action) => UIUtil.Answer(() =>
    {
        if (!_refuseClick)
            action();
    });

    /// <summary>The button is faint while a tutorial keeps the player here.</summary>
    void LetGoHome(bool canGo)
    {
        btn_home.interactable = canGo;
        btn_home.Get<CanvasGroup>()!.FadeTo(canGo ? 1 : Faint, FaintSeconds);
    }

    void GoHome()
    {
        GameEvent.Seen.Raise(Sight.HomeButton, 0);
        GameEvent.BackToHome.Raise(EventTiming.Queued);
    }

    static void OpenSettings() => App.UI.OpenSync<SettingsView>();

    static void SwitchTheme() =>
        ThemeManager.Instance.SwitchTheme(ThemeManager.Instance.CurrentTheme == Theme.Dark ? Theme.Light : Theme.Dark);

    static void TakeHint()
    {
        App.UI.OpenSync<GetHintPopup>();
        GameEvent.UseLevelPropBtn.Raise("hint");
    }

    void ToggleHash()
    {
        _hashOn = !_hashOn;
        RefreshHash();
        LevelWorld.Instance.ShowAllHintLine(_hashOn);
        GameEvent.UseLevelHashBtn.Raise(_hashOn);
        GameEvent.TutorialUiElementClick.Raise(QxUIElementKey.HashBtn);
    }
}
