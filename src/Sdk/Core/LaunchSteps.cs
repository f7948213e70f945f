using Engine;
using Pelko.Remote;

namespace Pelko;

/// <summary>A service's part in the start-up.</summary>
/// <param name="Name">As the log shows it.</param>
/// <param name="Phase">The part of the start-up that the log shows before it; left out, the one that the step belongs to.</param>
public sealed record LaunchStep(string Name, Func<Task> Run, string? Phase = null);

/// <summary>
/// What the SDK starts, in this order. A service joins with a line in <see cref="Awaited"/> for what must be there before the game
/// begins, and with one in <see cref="Started"/> for all that may take its time. One that fails or hangs is named in the log and
/// keeps nobody waiting for long.
/// </summary>
public sealed class LaunchSteps
{
    static readonly Static<LaunchSteps> _current = new();

    /// <summary>Those of the running game. They can be changed until the SDK starts.</summary>
    public static LaunchSteps Current => _current.GetOrMake(static () => new LaunchSteps());

    /// <summary>One after the other; the game waits for them.</summary>
    public List<LaunchStep> Awaited { get; } =
    [
        new("RemoteConfigManager.Prepare", static () => RemoteConfigManager.Instance.Prepare()),
        new("AdsManager.Prepare", static () => PelkoSdk.Protocol.AdsSpecDelegate is { } ads ? AdsManager.Instance.Prepare(ads) : Task.CompletedTask),
        new("PelkoAnalytics.Prepare", static () => PelkoAnalytics.Instance.Prepare()),
        new("AccountManager.Prepare", static () => AccountManager.Instance.Prepare(PelkoSdk.Protocol.AccountAuthDelegate)),
    ];

    /// <summary>Begun one after the other on the main thread, once all that is awaited is there.</summary>
    public List<LaunchStep> Started { get; } =
    [
        new("InitializeCommon", static () => Task.Run(NetworkUtils.Initialize)),
        new("InitializeRemoteConfig", static () => RemoteConfigManager.Instance.Initialize()),
        new("InitializeFirebaseMessaging", NotOnDesktops),
        new("InitializeAnalytics", static () => PelkoAnalytics.Instance.Initialize()),
        new("InitializeAccount", static () => AccountManager.Instance.Initialize()),
        new("InitializeAds", static () => AdsManager.Instance.Initialize()),
        new("ConsentManager.Prepare", static () => ConsentManager.Initialize(), SdkStart.Sync),
        new("InitializeNotification", NotOnDesktops, SdkStart.Sync),
        new("InitializePelkoWebsocket", static () =>
        {
            ClientWebsocketManager.Initialize();
            return Task.CompletedTask;
        }, SdkStart.Sync),
    ];

    static Task NotOnDesktops() => Task.CompletedTask;
}
