using System.Diagnostics;
using Engine;
using Pelko.Norvex.Platform.Tools;

namespace Pelko;

/// <summary>Tells install attribution the few events that it is there for. What comes before the service has started waits for it.</summary>
public sealed class PelkoAppsflyer(EventTransmitStrategy strategy) : AnalyticsTransmitter
{
    const string Tag = "Appsflyer";

    static readonly PropertyKey _conversionKey = PropertyKey.General("appsflyer_conversion_data", "appsflyer");
    static readonly Static<IAttributionAgent> _agent = new();
    static readonly Static<AppsflyerConversionData> _conversionData = new();

    readonly EarlyActions _actions = new();

    /// <summary>Runs from the preparation on, also while the start keeps the game's clock waiting.</summary>
    readonly Stopwatch _watch = new();

    /// <summary>Can be replaced before the SDK starts.</summary>
    public static IAttributionAgent Agent
    {
        get => _agent.GetOrMake(static () => new LocalAttribution());
        set => _agent.Value = value;
    }

    /// <summary>Null until it is known.</summary>
    public static AppsflyerConversionData? ConversionData => _conversionData.Value;

    /// <summary>Moves an event's "value", or else its "revenue", to where the service looks for earnings.</summary>
    public static IReadOnlyDictionary<string, object?> ValueToAfRevenue(IReadOnlyDictionary<string, object?> parameters)
    {
        var copy = new Dictionary<string, object?>(parameters);
        if (copy.Remove("value", out var earned) || copy.Remove("revenue", out earned))
            copy["af_revenue"] = earned;
        return copy;
    }

    public override Task Prepare()
    {
        _watch.Start();
        return Task.CompletedTask;
    }

    /// <summary>Returns at once; a service that refuses to start is asked again for as long as the game runs.</summary>
    public override Task Initialize()
    {
        Start().Forget();
        return Task.CompletedTask;
    }

    public override AnalyticsCapabilities Transmit(
        string name, IReadOnlyDictionary<string, object?> parameters, AnalyticsCapabilities capabilities, AppEventOptions? options)
    {
        if (!capabilities.HasCapability(AnalyticsCapabilities.PelkoCapabilities) || strategy.GetRule(name) is not { } rule)
            return AnalyticsCapabilities.EmptyCapabilities;
        var convert = options?.AppsflyerParamsConvertor ?? rule.EventParamsConvertor;
        var texts = (convert?.Invoke(parameters) ?? parameters).ToStringDictionary();
        return Send(name, parameters, () => Agent.SendEvent(name, texts));
    }

    public override AnalyticsCapabilities TransmitAdRevenue(ImpressionData impression, IReadOnlyDictionary<string, object?> parameters) =>
        Send(PelkoAnalytics.AdRevenue, parameters, () => Agent.LogAdRevenue(
            impression.NetworkName, MapAdPlatformToMediationNetwork(impression.Platform), impression.Currency, impression.PublisherRevenue,
            parameters.Where(static entry => entry.Key is "country" or "ad_unit" or "ad_type" or "placement").ToStringDictionary()));

    public override void SetConsent(ConsentData consent) => _actions.Do(() =>
    {
        var (usage, personalization) = consent.IsEea ? (consent.AdUserData, consent.AdPersonalization) : (true, true);
        Agent.SetConsentData(consent.IsEea, usage, personalization);
        Log.D($"SetAppsflyer complete! GDPR:{consent.IsEea} hasConsentForDataUsage:{usage} hasConsentForAdsPersonalization:{personalization}", Tag);
    });

    /// <summary>Does nothing: the service gets events alone.</summary>
    public override void TransmitProperty(string key, string value)
    {
    }

    async Task Start()
    {
        await Until(TryStart, 2, 600);
        PelkoAnalytics.Instance.LogPelkoEvent("af_sdk_start", new Dictionary<string, object?>
        {
            ["latency"] = PelkoSdk.ElapsedSinceSdkInitInMillis,
            ["duration"] = _watch.ElapsedMilliseconds,
        });
        Until(TryReportId, 3, 60).Forget();
        _actions.Open();
        ReportOrigin().Forget();
    }

    static int MapAdPlatformToMediationNetwork(string platform) => platform.ToLowerInvariant() switch
    {
        "max" => 3,
        "admob" => 1,
        "ulp" => 2,
        _ => 13,
    };

    /// <summary>Asks again and again, after ever longer waits between the given seconds.</summary>
    /// <param name="attempt">Gets its number, from 1.</param>
    static async Task Until(Func<int, bool> attempt, int shortest, int longest)
    {
        for (int count = 1; !attempt(count); count++)
            await RealClock.Wait(MathUtils.Fibonacci(count, 0).Clamp(shortest, longest));
    }

    static bool TryStart(int attempt)
    {
        try
        {
            Agent.Start(PelkoSdk.Attribution, PlatformUtils.AndroidId);
            return true;
        }
        catch (Exception failure)
        {
            Log.W($"[{attempt}] Failed to initialize AppsFlyer; SDK: {failure}", Tag);
            return false;
        }
    }

    static bool TryReportId(int attempt)
    {
        string id = Agent.GetAppsFlyerId();
        PelkoAnalytics.Instance.SetUserProperty("appsflyer_id", id.ValueOrUnknown());
        if (id == "")
            Log.W("Failed to get AppsFlyerId, retrying...", Tag);
        else
            Log.I("AppsFlyer Id: " + id.ToSecretString(2));
        return id != "";
    }

    /// <summary>Where the player came from is asked once and then kept.</summary>
    static async Task ReportOrigin()
    {
        string stored = PelkoProperty.Instance.GetString(_conversionKey);
        var data = new AppsflyerConversionData(stored != "" ? stored : await Agent.GetConversionData());
        string unnamed = data.IsOrganicInstall() ? "organic" : "unknown";
        PelkoAnalytics.Instance.SetUserProperty("af_media_source", data.GetMediaSource() is { Length: > 0 } source ? source : unnamed);
        PelkoAnalytics.Instance.SetUserProperty("af_campaign", data.GetCampaign().ValueOrUnknown());
        _conversionData.Value = data;
        if (stored != "" || !data.IsValid)
            return;
        PelkoProperty.Instance.SetString(_conversionKey, data.RawConversionData);
        data.LogSummary();
    }

    AnalyticsCapabilities Send(string name, IReadOnlyDictionary<string, object?> parameters, Action send) =>
        _actions.Do(send, ifLate: () => DeferredRecordEvent(name, parameters, AnalyticsCapabilities.AppsFlyerCapabilities))
            ? AnalyticsCapabilities.AppsFlyerCapabilities
            : AnalyticsCapabilities.EmptyCapabilities;
}
