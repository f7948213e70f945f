namespace Pelko;

/// <summary>What the SDK asks of the game.</summary>
public interface IPelkoSdkProtocol
{
    IAccountAuthDelegate AccountAuthDelegate { get; }

    /// <summary>Null for a game without advertisements.</summary>
    IAdsSpecDelegate? AdsSpecDelegate { get; }

    IAnalyticsDelegate AnalyticsDelegate { get; }

    /// <summary>Changes what earlier versions of the game have stored, before settings and services read it.</summary>
    Func<Task>? MigrationDelegate => null;

    /// <summary>Hears of failures inside the SDK with which the game goes on, on any thread.</summary>
    Action<CrashRecord>? CrashMonitor => null;
}

/// <summary>A failure with which the game goes on.</summary>
/// <param name="Level">One of <see cref="SDK.Norvex.Logger.LogLevel"/>.</param>
public sealed record CrashRecord(int Level, string Message, string Tag = "", Exception? Exception = null);

public interface IAnalyticsDelegate
{
    /// <summary>Carry events further than the SDK itself does.</summary>
    IReadOnlyList<AnalyticsTransmitter> CustomTransmitters { get; }
}
