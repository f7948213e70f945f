namespace Pelko.PlexaAds;

/// <summary>What the plugin says went wrong.</summary>
public sealed record PlexaError(int ErrorCode, string Message, string? Info = null, string? WaterfallName = null)
{
    public static PlexaError FromMap(IReadOnlyDictionary<string, object?> map) => RecordReader.Read(map, static from => new PlexaError(
        from.Int("error_code"), from.Text("message"), from.TextOrNull("info"), from.TextOrNull("waterfall_name")));

    public override string ToString() => $$"""
        PlexaError{
          errorCode: {{ErrorCode}},
          message: {{Message}},
          info: {{Info}},
          waterfallName: {{WaterfallName}}
        }

        """;
}

/// <summary>Why an advertisement was not loaded.</summary>
public sealed record LoadFailedInfo(long EngineId, AdPlatformType AdPlatform, AdType AdType, string AdUnitId, PlexaError? Error = null) : IRelayEventData
{
    /// <summary>This map alone writes "engineId" in one word.</summary>
    public static LoadFailedInfo FromMap(IReadOnlyDictionary<string, object?> map) => RecordReader.Read(map, static from => new LoadFailedInfo(
        from.Long("engineId"), from.Enum<AdPlatformType>("ad_platform"), from.Enum<AdType>("ad_type"), from.Text("ad_unit_id"),
        from.MapOrNull("error") is { } error ? PlexaError.FromMap(error) : null));

    public override string ToString() => $$"""
        LoadFailedInfo{
          EngineId   : {{EngineId}}
          AdPlatform : {{AdPlatform}}
          AdType     : {{AdType}}
          AdUnitId   : {{AdUnitId}}
          Error      : {{Error}}
        }

        """;
}
