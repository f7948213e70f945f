using System.Text.Json.Serialization;
using Engine;

namespace Pelko.PlexaAds;

/// <summary>What one engine of the plugin is made from.</summary>
/// <param name="Strategy">How it chooses among several sources. There is one way: 0.</param>
/// <param name="FaUnitId">The unit's name in reports.</param>
public sealed record PlexaAdsConfig(
    [property: JsonPropertyName("strategy")] int Strategy,
    [property: JsonPropertyName("fa_unit_id")] string FaUnitId,
    [property: JsonPropertyName("config"), JsonRequired] DefaultAdConfig Config)
{
    /// <exception cref="FormatException">It is no configuration.</exception>
    public static PlexaAdsConfig FromJson(string json) => Json.Read<PlexaAdsConfig>(json, nameof(PlexaAdsConfig));

    public string ToJson() => Json.Write(this);
}

/// <summary>Where the advertisements of one engine come from.</summary>
public sealed record DefaultAdConfig(
    [property: JsonPropertyName("ad_platform"), JsonConverter(typeof(JsonStringEnumConverter<AdPlatformType>))] AdPlatformType AdPlatform,
    [property: JsonPropertyName("ad_unit_id"), JsonRequired] string AdUnitId,
    [property: JsonPropertyName("ad_amz_slot_id"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? AdAmazonSlotId = null);
