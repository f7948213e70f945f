using System.Text.Json.Serialization;

namespace Pelko.PlexaAds;

/// <summary>What the plugin says went wrong.</summary>
public sealed record PlexaError(
    [property: JsonPropertyName("error_code")] int ErrorCode,
    [property: JsonPropertyName("message")] string Message,
    [property: JsonPropertyName("info")] string? Info = null,
    [property: JsonPropertyName("waterfall_name")] string? WaterfallName = null) : PlexaRecord<PlexaError>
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
/// <param name="EngineId">The plugin writes its key in one word here alone.</param>
public sealed record LoadFailedInfo(
    [property: JsonPropertyName("engineId")] long EngineId,
    [property: JsonPropertyName("ad_platform"), JsonConverter(typeof(JsonStringEnumConverter<AdPlatformType>))] AdPlatformType AdPlatform,
    [property: JsonPropertyName("ad_type")] AdType AdType,
    [property: JsonPropertyName("ad_unit_id")] string AdUnitId,
    [property: JsonPropertyName("error")] PlexaError? Error = null) : PlexaRecord<LoadFailedInfo>, IRelayEventData
{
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
