using System.Globalization;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>The game's door to the SDK.</summary>
public sealed class PelkoSDKService : Singleton<PelkoSDKService>
{
    /// <summary>Raised when advertisements can be loaded.</summary>
    public event Action? OnAdsInitCompleteDelegate;

    public bool IsAdsReady => LegacySDKProxy.IsAdsReady;

    public bool IsInterstitialReady => LegacySDKProxy.IsInterstitialAdReady;

    public bool IsRewardedReady => LegacySDKProxy.IsRewardAdReady;

    /// <summary>Ends when the SDK is ready; its stored properties are open before the game begins.</summary>
    public new Task<bool> Initialize()
    {
        LegacySDKProxy.Callbacks.OnAdsInitComplete += () => OnAdsInitCompleteDelegate?.Invoke();
        RemoteConfigsManager.Instance.UpdateAllConfigs();
        return Task.FromResult(true);
    }

    public void ShowBanner(string scene) => LegacySDKProxy.ShowBanner(scene);

    public void HideBanner() => LegacySDKProxy.HideBanner();

    /// <param name="callback">Hears once, on the main thread, whether the advertisement was shown.</param>
    public void ShowInterstitial(string scene, Action<bool> callback)
    {
        if (IsInterstitialReady)
            LegacySDKProxy.ShowInterstitialAd(scene, (_, shown) => MainThreadDispatcher.Post(() => callback(shown)));
        else
            callback(false);
    }

    /// <param name="callback">Hears once, on the main thread, whether the reward was earned.</param>
    public void ShowRewarded(string scene, Action<bool> callback)
    {
        if (IsRewardedReady)
            LegacySDKProxy.ShowRewardAd(scene, (_, rewarded) => MainThreadDispatcher.Post(() => callback(rewarded)));
        else
            callback(false);
    }

    public void ShowMaxDebugger() => LegacySDKProxy.ShowMaxDebugger();

    public void LogEvent(string name, IReadOnlyDictionary<string, object?>? parameters = null) => LegacySDKProxy.LogEvent(name, parameters);

    public void ApplyCoin(long coins) => LegacySDKProxy.SetUserProperty("coin", coins.ToString(CultureInfo.InvariantCulture));

    public void ApplyTheme(Theme theme) => LegacySDKProxy.SetUserProperty("theme_category", theme.ToString().ToLowerInvariant());

    /// <summary>Notes a fact that a report of a crash should hold.</summary>
    public void SetCrashlyticsCustomKey(string key, string value) => LegacySDKProxy.CrashSetCustomKeys(key, value);

    /// <summary>Adds a line to the next report of a crash.</summary>
    public void LogCrashlytics(string message) => LegacySDKProxy.LogCrashlytics(message);
}
