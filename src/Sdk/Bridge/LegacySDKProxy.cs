using System.Text.Json;
using Engine;

namespace Pelko;

/// <summary>The game's short way into the SDK.</summary>
public static class LegacySDKProxy
{
    /// <summary>The built-in resource that speaks for the remote source: one JSON object or text for each key.</summary>
    const string RemoteSource = "remote_config";

    static readonly Static<Dictionary<string, string?>> _remoteTexts = new();
    static readonly Static<SdkCallbacks> _callbacks = new();

    public static SdkCallbacks Callbacks => _callbacks.GetOrMake(static () => new SdkCallbacks());

    public static bool IsAdsReady => false;

    /// <summary>False asks for one to be loaded.</summary>
    public static bool IsInterstitialAdReady => false;

    /// <inheritdoc cref="IsInterstitialAdReady"/>
    public static bool IsRewardAdReady => false;

    /// <summary>Starts the SDK and returns at once.</summary>
    /// <param name="onInitResult">Hears on the main thread whether the SDK started. It always comes.</param>
    public static void Initialize(IPelkoSdkProtocol protocol, PelkoRoot root, Action<bool> onInitResult) => onInitResult(true);

    public static void ShowBanner(string scene)
    {
    }

    public static void HideBanner()
    {
    }

    /// <param name="onResult">Hears the placement and, when the advertisement is gone, whether it was shown; from any thread.</param>
    public static void ShowInterstitialAd(string placement, Action<string, bool> onResult) => onResult(placement, false);

    /// <param name="onResult">Hears the placement and, when the advertisement is gone, whether the reward was earned; from any thread.</param>
    public static void ShowRewardAd(string placement, Action<string, bool> onResult) => onResult(placement, false);

    /// <summary>Opens the mediation's own page for trying things out.</summary>
    public static void ShowMaxDebugger()
    {
    }

    /// <summary>Logs an event, or keeps it until the SDK has started. May be called from any thread, like all that follow.</summary>
    public static void LogEvent(string eventName, IReadOnlyDictionary<string, object?>? data = null, AppEventOptions? setting = null) =>
        PelkoAnalytics.Instance.LogEvent(eventName, data, setting);

    public static void SetUserProperty(string key, string value) => PelkoAnalytics.Instance.SetUserProperty(key, value);

    /// <summary>Notes a fact that a report of a crash should hold.</summary>
    public static void CrashSetCustomKeys(string key, string value)
    {
    }

    /// <summary>Adds a line to the next report of a crash.</summary>
    public static void LogCrashlytics(string message)
    {
    }

    /// <summary>What the remote source says under a key, "" when it doesn't know the key.</summary>
    /// <param name="defaultValue">Only for a key that the source names without a value.</param>
    public static string GetRemoteString(string key, string defaultValue) =>
        _remoteTexts.GetOrMake(ReadRemoteSource).GetValueOrDefault(key, "") ?? defaultValue;

    static Dictionary<string, string?> ReadRemoteSource()
    {
        try
        {
            using var source = JsonDocument.Parse(Packages.LoadResource<string>(RemoteSource));
            return source.RootElement.EnumerateObject().ToDictionary(
                static entry => entry.Name,
                static entry => entry.Value.ValueKind == JsonValueKind.Null ? null : entry.Value.ToString());
        }
        catch (Exception fault) when (fault is AssetException or JsonException or InvalidOperationException)
        {
            Log.W($"The remote configuration can't be read, the built-in values hold: {fault.Message}", nameof(LegacySDKProxy));
            return [];
        }
    }
}
