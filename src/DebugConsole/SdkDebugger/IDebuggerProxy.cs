namespace Pelko.Debugger;

/// <summary>A command that testers find on the pages.</summary>
/// <param name="OptionName">Its address, such as "Info/Dev".</param>
/// <param name="Content">What the button says.</param>
public sealed record OptionSpec(string OptionName, string? Content, Action Handler);

/// <summary>What the debugger shows, read anew each time. Null and empty texts stand there as "N/A".</summary>
public interface IDebuggerProxy : IAdServiceDelegate, IRemoteConfigServiceDelegate
{
    string? SdkVersion { get; }

    string? ProductName { get; }

    string? AppVersion { get; }

    string? BundleId { get; }

    string? DeviceId { get; }

    string? PushToken { get; }

    string? FirebaseId { get; }

    string? AdjustId { get; }

    string? Idfa { get; }

    string? GpsAdId { get; }

    bool DebugMode { get; }

    /// <summary>Null leaves the account's page empty.</summary>
    PelkoUser? CurrentUser { get; }

    FirebaseUser? CurrentFirebaseUser { get; }

    DateTimeOffset? FirebaseTokenLastRefreshTime { get; }

    IReadOnlyCollection<Credential> Credentials { get; }

    IReadOnlyCollection<Credential> DiscreteCredentials { get; }

    BindCredentialStrategy? GameBindStrategy { get; }

    IReadOnlyList<OptionSpec> ExtraMainCommands { get; }
}

public interface IAdServiceDelegate
{
    /// <summary>On the main thread, for each thing that happens to an advertisement.</summary>
    event Action<AdStatusInfo>? AdStatusChanged;

    bool IsAdsReady { get; }

    string? BannerId { get; }

    string? InterstitialId { get; }

    string? RewardsId { get; }

    /// <summary>Which advertisements are loaded now, and which are not; none where that isn't known.</summary>
    IEnumerable<AdStatusInfo> PresentAds => [];

    IReadOnlyList<OptionSpec> AdsPlatformDebuggers { get; }
}

public interface IRemoteConfigServiceDelegate
{
    IReadOnlyDictionary<string, string> RemoteData { get; }

    void ForceFetch();
}
