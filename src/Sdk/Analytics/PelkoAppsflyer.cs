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
    double _begin;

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
        _begin = RealClock.Now;
        return Task.CompletedTask;
    }

    public override async Task Initialize()
    {
        await Until(TryStart, 2, 600);
        PelkoAnalytics.Instance.LogPelkoEvent("af_sdk_start", new Dictionary<string, object?>
        {
            ["latency"] = PelkoSdk.ElapsedSinceSdkInitInMillis,
            ["duration"] = (long)((RealClock.Now - _begin) * 1000),
        });
        _actions.Open();
        ReportOrigin().Forget();
        Until(TryReportId, 3, 60).Forget();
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
        Send(PelkoAnalytics.AdRevenue, parameters, () => Agent.LogAdRevenue(impression));

    public override void SetConsent(ConsentData consent) => _actions.Do(() =>
    {
        if (consent.IsEea)
            Agent.SetConsentData(true, consent.AdUserData, consent.AdPersonalization);
        else
            Agent.SetConsentData(false, true, true);
    });

    /// <summary>Does nothing: the service gets events alone.</summary>
    public override void TransmitProperty(string key, string value)
    {
    }

    /// <summary>Asks again and again, after ever longer waits between the given seconds.</summary>
    static async Task Until(Func<bool> attempt, int shortest, int longest)
    {
        for (int failures = 1; !attempt(); failures++)
            await RealClock.Wait(MathUtils.Fibonacci(failures, 0).Clamp(shortest, longest));
    }

    static bool TryStart()
    {
        try
        {
            Agent.Start(PelkoSdk.Attribution, PlatformUtils.AndroidId);
            return true;
        }
        catch (Exception failure)
        {
            Log.W($"Failed to initialize AppsFlyer: {failure.Message}", Tag);
            return false;
        }
    }

    static bool TryReportId()
    {
        string id = Agent.GetAppsFlyerId();
        PelkoAnalytics.Instance.SetUserProperty("appsflyer_id", id.ValueOrUnknown());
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
