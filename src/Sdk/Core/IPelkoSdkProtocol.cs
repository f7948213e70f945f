namespace Pelko;

/// <summary>What the SDK asks of the game.</summary>
public interface IPelkoSdkProtocol
{
    IAccountAuthDelegate AccountAuthDelegate { get; }

    /// <summary>Null for a game without advertisements.</summary>
    IAdsSpecDelegate? AdsSpecDelegate { get; }

    IAnalyticsDelegate AnalyticsDelegate { get; }
}

public interface IAnalyticsDelegate
{
    /// <summary>Carry events further than the SDK itself does.</summary>
    IReadOnlyList<AnalyticsTransmitter> CustomTransmitters { get; }
}
