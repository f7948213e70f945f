namespace Pelko;

/// <summary>What the SDK asks of the game.</summary>
public interface IPelkoSdkProtocol
{
    IGameAttributeDelegate GameAttributeDelegate { get; }

    IAccountAuthDelegate AccountAuthDelegate { get; }

    IAdsSpecDelegate AdsSpecDelegate { get; }

    IAnalyticsDelegate AnalyticsDelegate { get; }
}

/// <summary>How far the player is. Levels count from 1.</summary>
public interface IGameAttributeDelegate
{
    string LevelName { get; }

    int Level { get; }

    /// <summary>How many levels are won.</summary>
    int BestLevel { get; }
}

public interface IAnalyticsDelegate
{
    /// <summary>Carry events further than the SDK itself does.</summary>
    IReadOnlyList<AnalyticsTransmitter> CustomTransmitters { get; }
}
