using System.Collections;
using System.Text.Json.Serialization;
using Engine;

namespace Pelko.PlexaAds;

/// <summary>What the plugin is started with.</summary>
public sealed record PlexaAdsProfile : PlexaRecord<PlexaAdsProfile>
{
    /// <summary>Names of the networks to start.</summary>
    [JsonPropertyName("ad_platforms")] public IReadOnlyList<string> AdPlatforms { get; init; } = [];
    [JsonPropertyName("max_sdk_key")] public string? MaxSdkKey { get; init; }
    [JsonPropertyName("iron_source_sdk_key")] public string? IronSourceSdkKey { get; init; }
    [JsonPropertyName("amazon_app_id")] public string? AmazonAppId { get; init; }
    /// <summary>The app's page in the store.</summary>
    [JsonPropertyName("pubmatic_store_url")] public string? PubmaticStoreUrl { get; init; }
    [JsonPropertyName("uid2_token")] public string? Uid2Token { get; init; }
    [JsonPropertyName("user_id")] public string UserId { get; init; } = "unknown";
    [JsonPropertyName("tp_creative_key")] public string? TpCreativeKey { get; init; }
    [JsonPropertyName("debug_mode")] public bool DebugMode { get; init; }
    [JsonPropertyName("segments")] public SegmentCollection Segments { get; init; } = new([]);
    [JsonPropertyName("max_disable_b2b_ad_unit_ids")] public IReadOnlyList<string> MaxDisableB2BAdUnitIds { get; init; } = [];

    /// <inheritdoc cref="PlexaRecord{T}.FromJson"/>
    public static new PlexaAdsProfile FromJson(string json) =>
        RecordReader.Read(json, static json => Json.Read<PlexaAdsProfile>(json, nameof(PlexaAdsProfile)), isSecret: true);

    /// <inheritdoc cref="PlexaRecord{T}.FromJson"/>
    public static PlexaAdsProfile FromMap(IReadOnlyDictionary<string, object?> map) => FromJson(Json.Write(map));

    /// <summary>Its JSON for the log: the secrets in it can't be made out.</summary>
    public override string ToString() => (this with
    {
        MaxSdkKey = MaxSdkKey.ToSecretString(2),
        IronSourceSdkKey = IronSourceSdkKey.ToSecretString(2),
        TpCreativeKey = TpCreativeKey.ToSecretString(2),
        Uid2Token = Uid2Token.ToSecretString(2),
    }).ToJson();
}

/// <summary>Groups of players that the networks may tell apart.</summary>
public sealed record SegmentCollection([property: JsonPropertyName("segments")] IReadOnlyList<Segment> Segments) : PlexaRecord<SegmentCollection>
{
    /// <inheritdoc cref="PlexaRecord{T}.FromJson"/>
    public static SegmentCollection FromMap(IReadOnlyDictionary<string, object?> map) => RecordReader.Read(map, static from => FromList(from.List("segments")));

    /// <summary>Reads the segments alone, and leaves out what is none.</summary>
    public static SegmentCollection FromList(IReadOnlyList<object?> list) => new([.. list.Select(ToSegment).OfType<Segment>()]);

    public List<object?> ToList() => (List<object?>)ToMap()["segments"]!;

    static Segment? ToSegment(object? element) =>
        element is IReadOnlyDictionary<string, object?> map && map.GetValueOrDefault("k") is int key && map.GetValueOrDefault("v") is IList values
            ? new(key, [.. values.OfType<int>()])
            : null;
}

public sealed record Segment([property: JsonPropertyName("k")] int Key, [property: JsonPropertyName("v")] IReadOnlyList<int> Value);
