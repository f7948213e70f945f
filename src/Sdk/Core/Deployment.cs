namespace Pelko;

/// <summary>What this app has decided about its services.</summary>
public sealed record Deployment
{
    /// <summary>Bytes per log file.</summary>
    public int LogFileSizeLimit { get; init; } = 10 * 1024 * 1024;

    public int LogFileCount { get; init; } = 7;

    /// <summary>Lowest level written to files.</summary>
    public int PersistentLogLevel { get; init; } = 1;

    /// <summary>Lowest level shown in the console.</summary>
    public int RuntimeLogLevel { get; init; }

    /// <summary>Milliseconds for which an answer of the remote source is new enough.</summary>
    public long MinimumFetchRemoteConfigInterval { get; init; } = 7_200_000;

    /// <summary>Whether the game itself asks for consent, so that the start doesn't.</summary>
    public bool EnabledCustomConsents { get; init; }

    /// <summary>What happens when the games platform's player belongs to another account already.</summary>
    public BindCredentialStrategy BindGameCredentialStrategy { get; init; } = BindCredentialStrategy.IgnoreOnConflict;
}
