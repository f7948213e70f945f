namespace Pelko;

/// <summary>The game's say in its advertisements.</summary>
public interface IAdsSpecDelegate
{
    /// <summary>Makes the place where they come from.</summary>
    Task<PelkoAdsSdk> BuildAdsSdk();

    /// <summary>Asked before each page between two levels.</summary>
    bool CanShowInterstitial(string scene) => true;

    /// <summary>Events that the networks hear of; null for none.</summary>
    AdsEventTrackingConfig? AdsEventTrackingConfig => null;
}

/// <summary>A network's way to hear of the game's events.</summary>
public enum AdsEventTrackingType
{
    Axon = 0,
}

public sealed record AdsEventTrackingConfig(IReadOnlyDictionary<AdsEventTrackingType, EventTransmitStrategy> Strategies);

/// <summary>An event for the networks, as <see cref="PelkoAdsSdk.Invoke"/> takes it for "TrackEvent".</summary>
public sealed record AdsEventBundle(string EventName, IReadOnlyDictionary<string, object?> Parameters);
