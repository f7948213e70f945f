namespace Pelko;

/// <summary>The app's ids at the mediation and its networks. Null where it has none.</summary>
public sealed record AdsProfile
{
    public MaxSdkKey? MaxSdkKey { get; init; }

    public AdUnitId? BannerId { get; init; }

    public AdUnitId? InterstitialId { get; init; }

    public AdUnitId? RewardsId { get; init; }

    public AdUnitId? MrecId { get; init; }

    public AdAppId? AmazonAppId { get; init; }

    public AdSlotId? AmazonBannerSlotId { get; init; }

    public AdSlotId? AmazonMrecSlotId { get; init; }

    public AdSlotId? AmazonInterstitialSlotId { get; init; }

    public AdSlotId? AmazonRewardedSlotId { get; init; }

    public AdAppId? IronsourceAppId { get; init; }

    public AdSlotId? IronsourceAmazonBannerSlotId { get; init; }

    public AdSlotId? IronsourceAmazonMrecSlotId { get; init; }

    public AdSlotId? IronsourceAmazonInterstitialSlotId { get; init; }

    public AdSlotId? IronsourceAmazonRewardedSlotId { get; init; }

    public AdAppId? TradPlusCreativeKey { get; init; }

    public MaxDisabledB2BAdUnitIds? MaxDisabledB2BAdUnitIds { get; init; }
}
