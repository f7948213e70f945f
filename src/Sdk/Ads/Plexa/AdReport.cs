using Pelko.Norvex.Platform.Tools;

namespace Pelko.PlexaAds;

/// <summary>What reports say of an event, under the names that they use.</summary>
static class AdReport
{
    /// <param name="scene">Where it was shown last; stands in for a place that the plugin leaves out.</param>
    /// <returns>Null where there is nothing to say.</returns>
    public static IReadOnlyDictionary<string, object?>? Of(RelayEvent happened, string scene) => happened switch
    {
        AdLoaded(var ad) => new Dictionary<string, object?>
        {
            ["ad_platform"] = ad.AdPlatform,
            ["ad_source"] = Known(ad.NetworkName),
            ["ad_unit_name"] = Known(ad.AdUnitId),
            ["ad_format"] = Known(ad.Format),
            ["ad_revenue"] = ad.Revenue,
            ["ad_waterfall_name"] = Known(ad.WaterfallName),
        },
        AdLoadFailed(var info) => new Dictionary<string, object?> { ["ad_error_code"] = $"{info.Error?.ErrorCode}" },
        AdDisplayFailed(var ad, var error) => new Dictionary<string, object?>
        {
            ["ad_error_code"] = $"{error.ErrorCode}",
            ["ad_creative_id"] = Known(ad.CreativeId),
            ["ad_network_name"] = Known(ad.NetworkName),
            ["ad_network_placement"] = Known(ad.NetworkPlacement),
        },
        AdDisplayed(var ad) => Seen(ad, scene),
        AdClicked(var ad) => new Dictionary<string, object?>(Seen(ad, scene)) { ["ad_revenue"] = ad.Revenue },
        UserRewarded(var ad, _) => new Dictionary<string, object?>(Seen(ad, scene)) { ["ad_revenue"] = ad.Revenue },
        _ => null,
    };

    /// <summary>What one showing has earned.</summary>
    public static ImpressionData OfRevenue(PlexaAd ad) => new()
    {
        Platform = ad.AdPlatform.ToString(),
        Id = Known(ad.CreativeId),
        UnitId = Known(ad.AdUnitId),
        Placement = Known(ad.Placement),
        UnitFormat = Known(ad.Format),
        Currency = "USD",
        Country = Known(PlatformUtils.CountryCode),
        AppVersion = $"{BasicSettings.Instance.Version.Get()}-{BasicSettings.Instance.BuildNumber.Get()}",
        PublisherRevenue = ad.Revenue,
        ReviewCreativeId = Known(ad.AdReviewCreativeId),
        NetworkName = Known(ad.NetworkName),
        NetworkPlacementId = Known(ad.NetworkPlacement),
        Precision = "publisher_defined",
        AdType = ad.AdType,
    };

    static Dictionary<string, object?> Seen(PlexaAd ad, string scene) => new()
    {
        ["ad_platform"] = ad.AdPlatform,
        ["ad_source"] = Known(ad.NetworkName),
        ["ad_network_name"] = Known(ad.NetworkName),
        ["ad_unit_name"] = Known(ad.AdUnitId),
        ["ad_creative_id"] = Known(ad.CreativeId),
        ["review_creative_id"] = Known(ad.AdReviewCreativeId),
        ["ad_placement"] = string.IsNullOrEmpty(ad.Placement) ? scene : ad.Placement,
        ["ad_network_placement"] = Known(ad.NetworkPlacement),
    };

    static string Known(string? text) => string.IsNullOrEmpty(text) ? "unknown" : text;
}
