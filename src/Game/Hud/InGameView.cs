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

    const float ButtonCooldown = 0.5f;

    /// <summary>Between the board's lower edge and the advertisement strip, in canvas units.</summary>
    const float BottomGap = 64;

    public Sprite settingIconDark = null!;
    public Sprite settingIconLight = null!;
    public HintParam hintParam = null!;

    Rect rect_midle = null!;
    Slider sld_level_progress = null!;
    Text txt_level_name = null!;
    Node trans_hearts = null!;
    Node obj_star_temp = null!;
    Button btn_theme = null!;
    Button btn_home = null!;
    Node obj_notch = null!;
    Text txt_difficulty = null!;
    Node obj_coming_soon = null!;
    Rect rect_bottom = null!;
    Button btn_hint = null!;
    Button btn_hash = null!;
    Node obj_hash_on = null!;
    Node obj_hash_off = null!;

    InGameViewParams _viewParams = new();
    Node _rootObj = null!;
    Animator _animator = null!;
    Shadow _difficultyShadow = null!;
    bool _hashOn;

    /// <summary>The level is lost, and the offer to go on is about to come: buttons don't answer.</summary>
    bool _refuseClick;

    bool _homeBtnAsSettings;

    /// <summary>Ends what is still to come when the view closes.</summary>
    readonly CancellationTokenSource _exit = new();

    /// <summary>Shows or hides everything, whatever else goes on.</summary>
    public void ShowUi(bool show) => _rootObj.Active = show;

    /// <summary>For the tutorial, which points at it.</summary>
    public Node GetHashBtn() => btn_hash.Node;

    protected override BaseLogic CreateLogic(object?[] args) => new InGameViewLogic();

    protected override void ScriptGenerator()
    {
        const string Area = "root/safe_area/";
        const string Content = Area + "top/revertAdapt/bar/content/";
        rect_midle = FindChildComponent<Rect>(Area + "rect_midle")!;
        sld_level_progress = FindChildComponent<Slider>(Content + "levelInfo/sld_level_progress")!;
        txt_level_name = FindChildComponent<Text>(Content + "levelInfo/levelName/txt_level_name")!;
        trans_hearts = FindChild(Content + "trans_hearts")!;
        obj_star_temp = FindChild(Content + "trans_hearts/obj_star_temp")!;
        btn_theme = FindChildComponent<Button>(Content + "btn_theme")!;
        btn_home = FindChildComponent<Button>(Content + "btn_home")!;
        obj_notch = FindChild(Content + "obj_notch")!;
        txt_difficulty = FindChildComponent<Text>(Content + "obj_notch/txt_difficulty")!;
        obj_coming_soon = FindChild(Area + "obj_coming_soon")!;
        rect_bottom = FindChildComponent<Rect>(Area + "rect_bottom")!;
        btn_hint = FindChildComponent<Button>(Area + "rect_bottom/btn_hint")!;
        btn_hash = FindChildComponent<Button>(Area + "rect_bottom/btn_hash")!;
        obj_hash_on = FindChild(Area + "rect_bottom/btn_hash/obj_hash_on")!;
        obj_hash_off = FindChild(Area + "rect_bottom/btn_hash/obj_hash_off")!;
        _rootObj = Root!;
        _animator = Get<Animator>()!;
        _difficultyShadow = txt_difficulty.Get<Shadow>()!;
    }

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
        GameEvent.LevelSegmentRemove.Add(_ => RefreshProgress(), this);
        GameEvent.TutorialViewShow.Add(() => btn_home.interactable = false, this);
        GameEvent.TutorialViewHide.Add(() => btn_home.interactable = true, this);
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
        btn_home.AddListener(Answer(_homeBtnAsSettings ? OpenSettings : GoHome));
        btn_hash.AddListener(Answer(ToggleHash));
        UIUtil.AddSafeListener(btn_theme, Answer(SwitchTheme), ButtonCooldown);
        UIUtil.AddSafeListener(btn_hint, Answer(TakeHint), ButtonCooldown);
    }

    /// <summary>Every click is heard and felt; what it asks for happens only while play goes on.</summary>
    Action Answer(Action action) => () =>
    {
        UIUtil.AnswerClick();
        if (!_refuseClick)
            action();
    };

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
        GameEvent.LevelPlayHint.Raise();
        GameEvent.UseLevelPropBtn.Raise("hint");
    }

    void ToggleHash()
    {
        _hashOn = !_hashOn;
        RefreshHash();
        LevelWorld.Instance.ShowAllHintLine(_hashOn);
        GameEvent.UseLevelHashBtn.Raise(_hashOn);
        GameEvent.TutorialUiElementClick.Raise("HashBtn");
    }
}
