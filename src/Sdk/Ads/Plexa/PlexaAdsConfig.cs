using System.Text.Json.Serialization;
using Engine;

namespace Pelko.PlexaAds;

/// <summary>What one engine of the plugin is made from.</summary>
/// <param name="Strategy">How it chooses among several sources. There is one way: 0.</param>
/// <param name="FaUnitId">The unit's name in reports.</param>
public sealed record PlexaAdsConfig(
    [property: JsonPropertyName("strategy")] int Strategy,
    [property: JsonPropertyName("fa_unit_id")] string FaUnitId,
    [property: JsonPropertyName("config")] DefaultAdConfig Config) : PlexaRecord<PlexaAdsConfig>
{
    /// <summary>Reads what a server hands out.</summary>
    /// <exception cref="AdObjectConversionException">It is no configuration.</exception>
    public static new PlexaAdsConfig FromJson(string json) => RecordReader.Read(json, static json =>
    {
        var (strategy, unit, config) = Json.Read<Written>(json, nameof(PlexaAdsConfig));
        return new PlexaAdsConfig(strategy ?? throw Lack("strategy"), unit ?? "default", config ?? throw Lack("config"));
    });

    /// <inheritdoc cref="FromJson"/>
    public static PlexaAdsConfig FromMap(IReadOnlyDictionary<string, object?> map) => FromJson(Json.Write(map));

    static FormatException Lack(string key) => new("JSON中缺少必要的键: " + key);

    /// <summary>The same, where anything may be left out. Named as it is written.</summary>
    sealed record Written(int? strategy, string? fa_unit_id, DefaultAdConfig? config);
}

/// <summary>Where the advertisements of one engine come from.</summary>
public sealed record DefaultAdConfig(
    [property: JsonPropertyName("ad_platform"), JsonConverter(typeof(JsonStringEnumConverter<AdPlatformType>))] AdPlatformType AdPlatform,
    [property: JsonPropertyName("ad_unit_id"), JsonRequired] string AdUnitId,
    [property: JsonPropertyName("ad_amz_slot_id"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? AdAmazonSlotId = null)
    : PlexaRecord<DefaultAdConfig>
{
    /// <inheritdoc cref="PlexaRecord{T}.FromJson"/>
    public static DefaultAdConfig FromMap(IReadOnlyDictionary<string, object?> map) => FromJson(Json.Write(map));
}
