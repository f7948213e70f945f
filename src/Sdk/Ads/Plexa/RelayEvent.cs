using System.Text.Json.Serialization;

namespace Pelko.PlexaAds;

/// <summary>What an event is about.</summary>
public interface IRelayEventData
{
    long EngineId { get; }

    AdType AdType { get; }
}

/// <summary>Something that has happened to an advertisement. Its class says what.</summary>
public abstract record RelayEvent(IRelayEventData Data)
{
    public long EngineId => Data.EngineId;

    public AdType AdType => Data.AdType;

    public sealed override string ToString() => $"{Data}{Addition}";

    protected virtual string Addition => "";
}

public sealed record AdLoaded(PlexaAd PlexaAd) : RelayEvent(PlexaAd);

public sealed record AdLoadFailed(LoadFailedInfo LoadFailedInfo) : RelayEvent(LoadFailedInfo);

public sealed record AdDisplayed(PlexaAd PlexaAd) : RelayEvent(PlexaAd);

public sealed record AdDisplayFailed(PlexaAd PlexaAd, PlexaError Error) : RelayEvent(PlexaAd)
{
    protected override string Addition => $"\n{Error}";
}

public sealed record AdHidden(PlexaAd PlexaAd) : RelayEvent(PlexaAd);

public sealed record AdClicked(PlexaAd PlexaAd) : RelayEvent(PlexaAd);

/// <summary>One showing has earned something.</summary>
public sealed record AdRevenuePaid(PlexaAd PlexaAd) : RelayEvent(PlexaAd);

/// <summary>The player has seen enough of it for the reward.</summary>
public sealed record UserRewarded(PlexaAd PlexaAd, PlexaReward Reward) : RelayEvent(PlexaAd)
{
    protected override string Addition => $"\n{Reward}";
}

public sealed record PlexaReward([property: JsonPropertyName("reward_amount")] int RewardAmount) : PlexaRecord<PlexaReward>
{
    public static PlexaReward FromMap(IReadOnlyDictionary<string, object?> map) => RecordReader.Read(map, static from => new PlexaReward(from.Int("reward_amount")));

    public override string ToString() => $$"""
        PlexaReward:{
          reward_amount: {{RewardAmount}}
        }

        """;
}

/// <summary>An event that the plugin wants to be counted.</summary>
public sealed record AnalyticsEvent(string EventName, IReadOnlyDictionary<string, object?> Data);
