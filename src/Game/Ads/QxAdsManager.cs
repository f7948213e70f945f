using TQ;

namespace QXGame;

/// <summary>Decides about advertisements. None is available yet, and every request hears so at once.</summary>
public sealed class QxAdsManager : Singleton<QxAdsManager>
{
    const float NoticeSeconds = 0.6f;

    public static readonly AdsScene MainScene = new("MainStage");
    public static readonly AdsScene HintScene = new("Hint");
    public static readonly AdsScene DailyChalScene = new("dailychal");
    public static readonly AdsScene DailyChalUnlockScene = new("dailychalunlock");
    public static readonly AdsScene DailyChalCoinScene = new("dailychalcoin");
    public static readonly AdsScene DailyChalReviveScene = new("dailychalrevive");

    public void ShowBanner(AdsScene scene)
    {
    }

    public void HideBanner()
    {
    }

    /// <param name="callback">Hears once whether the advertisement was shown.</param>
    public void ShowInterstitial(AdsScene scene, Action<bool>? callback = null) => callback?.Invoke(false);

    /// <summary>The player is told when no advertisement is there.</summary>
    /// <param name="callback">Hears once whether the reward was earned.</param>
    public void ShowRewarded(AdsScene scene, Action<bool>? callback = null)
    {
        App.UI.OpenSync<NotificationPopup>(App.Language.Translate(QxTranslationKey.RewardAdsFailedToLoad), NoticeSeconds);
        callback?.Invoke(false);
    }
}
