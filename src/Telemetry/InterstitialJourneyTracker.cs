using Levels;
using TQ;
using static QXGame.Report;

namespace QXGame;

/// <summary>
/// Follows the one chance for an advertisement after a win of the main line: the result opens and closes, something is decided, the
/// advertisement is asked for and answers. Each step is reported once, and only after the one before.
/// </summary>
public sealed class InterstitialJourneyTracker : Singleton<InterstitialJourneyTracker>
{
    /// <summary>The step that comes next, or null when there is no such chance now.</summary>
    AdMoment? _next;

    bool _isMainLine;

    /// <summary>The won level's number from 1.</summary>
    int _level;

    public void Init()
    {
        GameEvent.PlayBegins.Watch(mode => _isMainLine = mode == GameMode.Main);
        GameEvent.LevelStarted.Watch(_ => _next = null);
        GameEvent.LevelFinished.Watch(OnLevelWon);
        GameEvent.PlayEnds.Watch(_ => _next = null);
        GameEvent.AdStep.Watch(Follow);
    }

    void OnLevelWon(int index)
    {
        if (_isMainLine)
            (_next, _level) = (AdMoment.SettleBegins, index + 1);
    }

    void Follow(AdNews news)
    {
        if (news.Moment != _next || (news.Scene is { } scene && scene.sceneName != QxAdsManager.MainScene.sceneName))
            return;
        _next = news.Moment switch
        {
            AdMoment.Answered => null,
            AdMoment.Decided when news.Result != QxAdsManager.Eligible => null,
            _ => news.Moment + 1,
        };
        switch (news.Moment)
        {
            case AdMoment.SettleBegins:
                Send("qx_iads_settle_start", ("level", _level));
                break;
            case AdMoment.SettleEnds:
                Send("qx_iads_settle_end", ("level", _level));
                break;
            case AdMoment.Decided:
                ReportDecision(news.Scene!, news.Result);
                break;
            case AdMoment.Attempted:
                Send("qx_iads_show_attempt", ("level", _level));
                break;
            case AdMoment.Answered:
                Send("qx_iads_show_result", ("result", news.Result), ("level", _level), ("duration", news.Milliseconds));
                break;
        }
    }

    void ReportDecision(AdsScene scene, string result)
    {
        var rules = RemoteConfigsManager.Instance.GetConfig<AdsConfig>();
        var ads = QxAdsManager.Instance;
        var sdk = PelkoSDKService.Instance;
        long last = ads.GetLastInterstitial(scene);
        int cooldown = scene.InterstitialCooldown?.Invoke() ?? 0;
        Send(
            "qx_iads_decision", ("result", result), ("level", _level), ("iads_level_threshold", rules.iads_lv),
            ("first_login_age_minutes", QxAdsManager.MinutesSinceFirstLogin), ("first_login_grace_minutes", rules.iads_first_time),
            ("app_cooldown_seconds", cooldown),
            ("app_cooldown_remaining_ms", cooldown > 0 && last > 0 ? Math.Max(0, (cooldown + last - Utility.Time.GetTimestamp()) * 1000) : 0L),
            ("app_cooldown_anchor_known", last > 0), ("app_cooldown_anchor_ms", last * 1000),
            ("foreground", ads.IsForeground), ("network", RuntimeInfo.NetworkType),
            ("ads_ready", sdk.IsAdsReady), ("interstitial_ready", sdk.IsInterstitialReady),
            ("fullscreen_busy", ads.IsFullscreenAdShowing), ("fullscreen_owner", ads.FullscreenOwner));
    }
}
