using System.Collections.Immutable;
using Engine;
using Pelko.Norvex.Platform.Tools;
using Pelko.Remote;
using Pelko.SDK.Norvex.Logger;

namespace Pelko;

/// <summary>
/// The one way out for events. Each goes to the makers' own collector and to all transmitters, as far as it is meant for them, and
/// the log "analytics" among the player's files says on one line what that was. May be called from any thread.
/// </summary>
public sealed class PelkoAnalytics
{
    /// <summary>Under this name the log shows what an advertisement has earned.</summary>
    public const string AdRevenue = "trackAdRevenue";

    const string Tag = "[Analytics]", AuditLog = "analytics";
    const int AuditFileSize = 2 * 1024 * 1024, AuditFileCount = 7;
    const int Priority = 10;

    static readonly Static<PelkoAnalytics> _current = new();
    static readonly Static<IAnalyticsAgent> _collector = new();
    static readonly ImmutableDictionary<string, object?> _nothing = ImmutableDictionary<string, object?>.Empty;

    readonly Lock _gate = new();
    readonly List<AnalyticsTransmitter> _transmitters = [];
    readonly Dictionary<string, string> _properties = [];

    /// <summary>What transmitters are to be told of the player once they are prepared.</summary>
    readonly EarlyActions _early = new();

    AnalyticsCapabilities _usual = AnalyticsCapabilities.PelkoCapabilities;
    CollectorAudit? _audit;
    bool _isPrepared;

    PelkoAnalytics() => OfflineLog.CreateLogger(AuditLog, AuditFileSize, 7, AuditFileCount, false, FormatterMode.RAW);

    public static PelkoAnalytics Instance => _current.GetOrMake(static () => new PelkoAnalytics());

    /// <summary>Can be replaced.</summary>
    public static IAnalyticsAgent Collector
    {
        get => _collector.GetOrMake(static () => new SilentCollector());
        set => _collector.Value = value;
    }

    /// <summary>Adds a receiver. It is too late once <see cref="Prepare"/> has begun.</summary>
    public void RegisterTransmitter(AnalyticsTransmitter transmitter)
    {
        if (_isPrepared)
            Log.W($"RegisterTransmitter ignored because prepare has started. type={transmitter.GetType().Name}", Tag);
        else
            _transmitters.Add(transmitter);
    }

    /// <summary>Makes the transmitters ready, the game's own among them, and follows the tunable rules of what goes where.</summary>
    public async Task Prepare()
    {
        foreach (var transmitter in PelkoSdk.Protocol.AnalyticsDelegate.CustomTransmitters)
            RegisterTransmitter(transmitter);
        _isPrepared = true;
        RemoteConfigManager.Instance.ObserveConfigGetter().Subscribe(Follow);
        await ForAll("prepare", static transmitter => transmitter.Prepare());
        lock (_gate)
            _early.Open();
    }

    /// <summary>Tells who plays and on which device, and lets the transmitters send.</summary>
    public Task Initialize()
    {
        EnableErrorLog(false);
        SetUserProperty("user_id", AccountDataStore.Instance.Uid.ValueOrUnknown());
        SetUserProperty("device_id", PlatformUtils.AndroidId.ValueOrUnknown());
        return ForAll("initialize", static transmitter => transmitter.Initialize());
    }

    /// <summary>Whether the collector's own troubles are told, as events "dev_audit". <see cref="Initialize"/> switches that off.</summary>
    public void EnableErrorLog(bool isOn) =>
        PelkoFoundation.SafeRun(() => Collector.EnableErrorLog(isOn ? (_audit ??= new CollectorAudit(Collector)).Hear : null));

    /// <summary>Tells an event to all receivers that it is meant for.</summary>
    public void LogEvent(string name, IReadOnlyDictionary<string, object?>? parameters = null, AppEventOptions? options = null)
    {
        parameters ??= _nothing;
        var capabilities = options?.Capabilities ?? _usual;
        string text = Json.Write(parameters);
        if (capabilities.HasCapability(AnalyticsCapabilities.PelkoCapabilities))
            Collect(name, text);
        Tell(name, text, capabilities, (transmitter, reached) => transmitter.Transmit(name, parameters, reached, options));
    }

    /// <summary>Logs an event that is meant for the makers' own collector alone.</summary>
    public void LogPelkoEvent(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        string text = Json.Write(parameters);
        Collect(name, text);
        RecordEvent(name, text, AnalyticsCapabilities.PelkoCapabilities);
    }

    /// <summary>Tells all receivers what an advertisement has earned.</summary>
    public void TrackAdRevenue(ImpressionData impression)
    {
        var parameters = new Dictionary<string, object?>
        {
            ["ad_platform"] = impression.Platform,
            ["ad_network"] = impression.NetworkName,
            ["ad_currency"] = impression.Currency,
            ["ad_revenue"] = impression.PublisherRevenue,
            ["country"] = impression.Country.ValueOrUnknown(),
            ["ad_unit"] = impression.UnitId.ValueOrUnknown(),
            ["ad_type"] = impression.UnitFormat.ValueOrUnknown(),
            ["placement"] = impression.NetworkPlacementId.ValueOrUnknown(),
        };
        Tell(AdRevenue, Json.Write(parameters), AnalyticsCapabilities.EmptyCapabilities, (transmitter, _) => transmitter.TransmitAdRevenue(impression, parameters));
    }

    /// <summary>Tells all receivers something about the player, once for each new value.</summary>
    public void SetUserProperty(string key, string value)
    {
        lock (_gate)
        {
            if (_properties.GetValueOrDefault(key) == value)
                return;
            _properties[key] = value;
            if (value != "")
                PelkoFoundation.SafeRun(() => Collector.SetUserProperty(key, value));
            TellPlayer(transmitter => transmitter.TransmitProperty(key, value));
            Record("PROPERTY", _usual, key, Json.Write(value));
        }
    }

    /// <summary>Tells all receivers what the player allows.</summary>
    public void SetConsent(ConsentData consent)
    {
        lock (_gate)
            TellPlayer(transmitter => transmitter.SetConsent(consent));
    }

    /// <summary>Notes an event that has been sent, perhaps later than it was logged, and shows it to connected tools.</summary>
    public void DeferredRecordEvent(string name, IReadOnlyDictionary<string, object?> parameters, AnalyticsCapabilities capabilities) =>
        RecordEvent(name, Json.Write(parameters), capabilities);

    void TellPlayer(Action<AnalyticsTransmitter> tell) => _early.Do(() =>
    {
        foreach (var transmitter in _transmitters)
            PelkoFoundation.SafeRun(() => tell(transmitter));
    });

    /// <summary>Each transmitter learns what the event is meant for and has reached before.</summary>
    void Tell(string name, string parameters, AnalyticsCapabilities capabilities,
        Func<AnalyticsTransmitter, AnalyticsCapabilities, AnalyticsCapabilities> transmit)
    {
        lock (_gate)
        {
            foreach (var transmitter in _transmitters)
                PelkoFoundation.SafeRun(() => capabilities = capabilities.Merge(transmit(transmitter, capabilities)));
            RecordEvent(name, parameters, capabilities);
        }
    }

    static void RecordEvent(string name, string parameters, AnalyticsCapabilities capabilities) =>
        ServerWebsocketManager.SendLog(Record("EVENT", capabilities, name, parameters));

    /// <param name="value">As JSON.</param>
    /// <returns>The line.</returns>
    static string Record(string kind, AnalyticsCapabilities capabilities, string name, string value)
    {
        string line = $"{DateTimeUtils.CompactDatetime} [{kind}] <{capabilities.FlagStr}> {name} {value}";
        OfflineLog.LogMessage(AuditLog, line);
        return line;
    }

    static void Collect(string name, string parameters)
    {
        string raw = parameters == "{}" ? "" : parameters;
        Log.D($"{Tag} --- LogEvent PelkoAnalytics:{name} | raw: {raw} | priority: {Priority}", Tag);
        PelkoFoundation.SafeRun(() => Collector.LogEvent(name, raw, Priority));
    }

    void Follow(RemoteConfigGetter config)
    {
        _usual = AnalyticsCapabilities.Of(RemoteConfigManager.Instance.GetJsonConfig<AnalyticsConfig>("analytics_config").cap ?? []);
        foreach (var (experiment, value) in config.GetAbProperties())
            SetUserProperty(experiment, value);
    }

    async Task ForAll(string what, Func<AnalyticsTransmitter, Task> act)
    {
        foreach (var transmitter in _transmitters)
        {
            try
            {
                await act(transmitter);
            }
            catch (Exception failure)
            {
                Log.W($"Failed to {what} transmitter {transmitter.GetType().Name}: {failure.Message}", Tag);
            }
        }
    }

    /// <summary>The tunable rules. Fields are named as the source names them.</summary>
    sealed class AnalyticsConfig
    {
        public string[]? cap = [];
    }
}
