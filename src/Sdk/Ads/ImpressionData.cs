using System.Text.Json.Serialization;
using Engine;

namespace Pelko;

/// <summary>What one showing of an advertisement has earned, and where.</summary>
public sealed record ImpressionData
{
    [JsonPropertyName("ad_platform")] public string Platform { get; init; } = "MAX";
    [JsonPropertyName("id")] public string Id { get; init; } = "";
    [JsonPropertyName("adunit_id")] public string UnitId { get; init; } = "";
    [JsonPropertyName("placement")] public string Placement { get; init; } = "";
    [JsonPropertyName("adunit_format")] public string UnitFormat { get; init; } = "";
    [JsonPropertyName("adgroup_id")] public string GroupId { get; init; } = "";
    [JsonPropertyName("adgroup_name")] public string GroupName { get; init; } = "";
    [JsonPropertyName("adgroup_type")] public string GroupType { get; init; } = "";
    [JsonPropertyName("currency")] public string Currency { get; init; } = "";
    [JsonPropertyName("country")] public string Country { get; init; } = "";
    [JsonPropertyName("app_version")] public string AppVersion { get; init; } = "";
    [JsonPropertyName("adgroup_priority")] public int GroupPriority { get; init; }
    [JsonPropertyName("publisher_revenue")] public double PublisherRevenue { get; init; }
    [JsonPropertyName("review_creative_id")] public string ReviewCreativeId { get; init; } = "";
    [JsonPropertyName("network_name")] public string NetworkName { get; init; } = "";
    [JsonPropertyName("network_placement_id")] public string NetworkPlacementId { get; init; } = "";
    [JsonPropertyName("precision")] public string Precision { get; init; } = "";
    [JsonIgnore] public AdType AdType { get; init; } = AdType.Unknown;
    [JsonIgnore] public IReadOnlyDictionary<string, object?> Payload { get; init; } = new Dictionary<string, object?>();

    /// <summary>What can't be read gives the record of an unknown showing, and a warning.</summary>
    public static ImpressionData FromJson(string json)
    {
        Log.D($"ImpressionData FromJson {json}");
        try
        {
            if (json.Trim() != "null")
                return Json.Read<ImpressionData>(json);
            Log.W("deserialized ImpressionData is null");
        }
        catch (FormatException fault)
        {
            Log.W($"ImpressionData FromJson Error {fault.Message}");
        }
        return new ImpressionData();
    }
}

/// <summary>Hears of every showing that was paid for.</summary>
public interface IAdsImpressionListener
{
    Task OnAdsImpression(ImpressionData impression);
}
