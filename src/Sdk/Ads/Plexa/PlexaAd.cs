using System.Globalization;
using System.Text.Json.Serialization;

namespace Pelko.PlexaAds;

/// <summary>One advertisement as the plugin sees it.</summary>
/// <param name="EngineId">The engine that shows it.</param>
/// <param name="Revenue">What one showing earns, in US dollars.</param>
/// <param name="NetworkName">Who pays for it.</param>
public sealed record PlexaAd(
    [property: JsonPropertyName("engine_id")] long EngineId,
    [property: JsonPropertyName("ad_type")] AdType AdType,
    [property: JsonPropertyName("ad_platform"), JsonConverter(typeof(JsonStringEnumConverter<AdPlatformType>))] AdPlatformType AdPlatform,
    [property: JsonPropertyName("ad_unit_id")] string AdUnitId,
    [property: JsonPropertyName("revenue")] double Revenue,
    [property: JsonPropertyName("format")] string? Format = null,
    [property: JsonPropertyName("waterfall_name")] string? WaterfallName = null,
    [property: JsonPropertyName("placement")] string? Placement = null,
    [property: JsonPropertyName("network_name")] string? NetworkName = null,
    [property: JsonPropertyName("network_placement")] string? NetworkPlacement = null,
    [property: JsonPropertyName("creative_id")] string? CreativeId = null,
    [property: JsonPropertyName("ad_review_creative_id")] string? AdReviewCreativeId = null)
    : PlexaRecord<PlexaAd>, IRelayEventData
{
    public static PlexaAd FromMap(IReadOnlyDictionary<string, object?> map) => RecordReader.Read(map, static from => new PlexaAd(
        from.Long("engine_id"), from.Enum<AdType>("ad_type"), from.Enum<AdPlatformType>("ad_platform"), from.Text("ad_unit_id"), from.Double("revenue"),
        from.TextOrNull("format"), from.TextOrNull("waterfall_name"), from.TextOrNull("placement"), from.TextOrNull("network_name"),
        from.TextOrNull("network_placement"), from.TextOrNull("creative_id"), from.TextOrNull("ad_review_creative_id")));

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $$"""
        PlexaAd{
          EngineId            : {{EngineId}}
          AdType              : {{AdType}}
          AdPlatform          : {{AdPlatform}}
          AdUnitId            : {{AdUnitId}}
          Revenue             : {{Revenue:F20}}
          Format              : {{Format}}
          WaterfallName       : {{WaterfallName}}
          Placement           : {{Placement}}
          NetworkName         : {{NetworkName}}
          NetworkPlacement    : {{NetworkPlacement}}
          CreativeId          : {{CreativeId}}
          AdReviewCreativeId  : {{AdReviewCreativeId}}
        }

        """);
}
