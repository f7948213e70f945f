using TQ;
using static QXGame.LevelDeliveryTelemetryContract;

namespace QXGame;

/// <summary>Reports how levels come from afar: which files failed and why, and how far the fetching is.</summary>
public sealed class LevelDeliveryAnalytics : Singleton<LevelDeliveryAnalytics>
{
    const int MostAdjustments = 10;

    readonly Dictionary<string, LevelDeliveryFileDetailQuota> _quotas = [];
    readonly HashSet<string> _adjustments = [];
    readonly ReportQueue _queue = new();

    public void Init()
    {
        GameEvent.PlayerKnown.Watch(() => LevelDeliveryService.SetDiagnosticsSink(OnDiagnostic));
        GameEvent.LevelSequenceResolved.Watch(info => Send(
            SequenceResolvedEvent, (TrackParameter, NormalizeTrack(info.Track)), ("source", info.Source), ("requested_sequence_id", info.RequestedId),
            ("default_sequence_id", info.DefaultId), (ResolvedSequenceIdParameter, info.ResolvedId), ("level_count", info.LevelCount)));
        GameEvent.LevelDrainStart.Watch(info => Send(
            DrainStartEvent, (TrackParameter, TrackMain), ("sequence_id", info.SequenceId), ("remote_count", info.RemoteTotal),
            ("cached_count", info.AlreadyCached), ("pending_count", info.RemoteTotal - info.AlreadyCached)));
        GameEvent.LevelDrainEnd.Watch(info => Send(
            DrainEndEvent, (TrackParameter, TrackMain), ("sequence_id", info.SequenceId), ("result", info.Result), ("remote_count", info.RemoteTotal),
            ("downloaded_count", info.Succeeded), ("failed_count", info.GaveUp), ("elapsed_ms", (long)(info.ElapsedSec * 1000))));
        GameEvent.LevelDeliveryFallbackSelected.Watch(info => Send(
            FallbackSelectedEvent, (TrackParameter, NormalizeTrack(info.Track)), ("sequence_id", info.SequenceId), ("play_slot", info.PlaySlot),
            ("expected_level_id", info.ExpectedLevelId), ("replacement_type", info.ReplacementType),
            ("replacement_level_id", info.ReplacementLevelId), ("cause", info.Cause)));
    }

    public void OnDiagnostic(DeliveryDiagnostic told)
    {
        switch (told.Kind)
        {
            case DeliveryDiagnosticKind.Download:
                ReportDownload(told);
                break;
            case DeliveryDiagnosticKind.Corrupt:
                ReportCorrupt(told);
                break;
            case DeliveryDiagnosticKind.Configuration:
                ReportConfiguration(told);
                break;
            case DeliveryDiagnosticKind.Recovery:
                ReportRecovery(told);
                break;
        }
    }

    /// <summary>An address's host in small letters, or null when it has none.</summary>
    public static string? HostDomain(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IdnHost.TrimEnd('.') is { Length: > 0 } host ? host.ToLowerInvariant() : null;

    void ReportDownload(DeliveryDiagnostic told)
    {
        if (told.CacheWriteFailed)
        {
            SendOnce(
                CacheWriteFailedEvent, told, $"{told.CacheWriteStage}|{told.CacheWriteReason}", ("cache_write_stage", told.CacheWriteStage),
                ("cache_write_reason", told.CacheWriteReason), ("byte_count", told.Bytes));
        }
        if (!told.Success)
        {
            SendOnce(
                FetchFailedEvent, told, told.FailReason, ("fail_reason", told.FailReason), ("elapsed_ms", told.ElapsedMs),
                ("http_status", Known(told.HttpCode)), ("cdn_tier", Known(told.HostTier)), ("cdn_host", HostDomain(told.Host)),
                ("byte_count", told.Bytes > 0 ? told.Bytes : null));
        }
    }

    void ReportCorrupt(DeliveryDiagnostic told) => SendOnce(
        DataCorruptEvent, told, $"{told.CorruptSource}|{told.CorruptReason}", ("origin", told.CorruptSource == "remote" ? "cdn" : told.CorruptSource),
        ("corrupt_reason", told.CorruptReason), ("detect_site", told.CorruptSite), ("encoding", told.Magic), ("byte_count", told.ByteLen),
        ("detail", told.CorruptReason == "validate_threw" ? null : Known(told.Detail)));

    void ReportRecovery(DeliveryDiagnostic told)
    {
        string? host = HostDomain(told.Host);
        SendOnce(
            FetchRecoveredEvent, told, $"{told.PrimaryFailReason}|{told.PrimaryHttpCode}|{host}", ("primary_fail_reason", told.PrimaryFailReason),
            ("primary_http_status", Known(told.PrimaryHttpCode)), ("fallback_host", host), ("elapsed_ms", told.ElapsedMs));
    }

    void ReportConfiguration(DeliveryDiagnostic told)
    {
        if (_adjustments.Count < MostAdjustments && _adjustments.Add($"{told.ConfigField}|{told.ConfigReason}|{told.ConfigAction}"))
            Send(ConfigAdjustedEvent, ("config_field", told.ConfigField), ("adjust_reason", told.ConfigReason), ("adjust_action", told.ConfigAction));
    }

    /// <summary>Reports what happened to a file, if there is still room for it.</summary>
    /// <param name="what">Together with the file it makes the report another one.</param>
    void SendOnce(string name, DeliveryDiagnostic told, string? what, params ReadOnlySpan<(string Name, object? Value)> facts)
    {
        if (!_quotas.TryGetValue(name, out var quota))
            _quotas[name] = quota = new LevelDeliveryFileDetailQuota();
        if (!quota.TryAcquire($"{told.RelativePath}|{what}", told.RelativePath))
            return;
        var parameters = CreateEventParameters();
        AddFileIdentity(parameters, told.RelativePath);
        Send(name, parameters, facts);
    }

    void Send(string name, params ReadOnlySpan<(string Name, object? Value)> facts) => Send(name, CreateEventParameters(), facts);

    /// <param name="facts">Null leaves one out.</param>
    void Send(string name, Dictionary<string, object?> parameters, ReadOnlySpan<(string Name, object? Value)> facts)
    {
        foreach (var fact in facts)
        {
            if (fact.Value is string text)
                AddStringParameter(parameters, fact.Name, text);
            else if (fact.Value is not null)
                parameters[fact.Name] = fact.Value;
        }
        _queue.Add(name, parameters);
    }

    static string? Known(string? text) => text == "" ? null : text;

    static long? Known(long number) => number > 0 ? number : null;
}
