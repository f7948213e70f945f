using Engine;

namespace Pelko.Debugger;

/// <summary>What this game's SDK knows of itself, for the debugger's view. Both are made when a tester first asks.</summary>
public sealed class DebuggerProxy : IDebuggerProxy, IDisposable
{
    static readonly Static<DebuggerProxy> _current = new();

    readonly DebuggerAdsController _ads;
    bool _isVisible;

    DebuggerProxy()
    {
        _ads = new DebuggerAdsController(info => Isolated.Raise(AdStatusChanged, info));
        LegacySDKProxy.Callbacks.OnSdkInitComplete += _ => Isolated.Raise(OnSDKInitComplete);
        View = PelkoDebugger.MakeView(this);
        View.VisibilityChanged += TellVisible;
    }

    public event Action<AdStatusInfo>? AdStatusChanged;

    /// <summary>The SDK has started, or has given up.</summary>
    public event Action? OnSDKInitComplete;

    /// <summary>Something of the debugger came to be seen, or the last of it went.</summary>
    public event Action<bool>? OnDebuggerVisible;

    public static DebuggerProxy Instance => _current.GetOrMake(static () => new DebuggerProxy());

    public static bool Exists => _current.Value is not null;

    public IDebuggerViewAdapter View { get; }

    public string SdkVersion => LegacySDKProxy.SdkVersion;

    public string ProductName => MazeTumultAppSpec.Instance.AppName;

    public string? AppVersion => BasicSettings.Instance.Version.Get();

    public string BundleId => PelkoSdk.Details.BundleId;

    public string? DeviceId => Store.CurrentDevice?.DeviceId;

    // Nothing on this machine gives any of these five.
    public string? PushToken => null;

    public string? FirebaseId => null;

    public string? AdjustId => null;

    public string? Idfa => null;

    public string? GpsAdId => null;

    public bool DebugMode => BasicSettings.Instance.DebugMode.Get();

    public PelkoUser? CurrentUser => Store.User;

    public FirebaseUser? CurrentFirebaseUser => Store.FirebaseUser;

    public DateTimeOffset? FirebaseTokenLastRefreshTime => Store.FirebaseTokenLastRefreshTime;

    public IReadOnlyCollection<Credential> Credentials => [.. Store.Credentials.Values];

    public IReadOnlyCollection<Credential> DiscreteCredentials => [.. Store.DiscreteCredentials.Values];

    public BindCredentialStrategy? GameBindStrategy => PelkoSdk.Deployment.BindGameCredentialStrategy;

    public IReadOnlyList<OptionSpec> ExtraMainCommands =>
        [new("Info/Dev", "Send Offline Log to Dev", static () => LegacySDKProxy.SendLogToDev().Forget())];

    public bool IsAdsReady => AdsManager.Instance.IsInitialized;

    public string? BannerId => PelkoSdk.AdsProfile.BannerId?.Id;

    public string? InterstitialId => PelkoSdk.AdsProfile.InterstitialId?.Id;

    public string? RewardsId => PelkoSdk.AdsProfile.RewardsId?.Id;

    public IEnumerable<AdStatusInfo> PresentAds => DebuggerAdsController.Present;

    public IReadOnlyList<OptionSpec> AdsPlatformDebuggers =>
        [new("Ads/Debugger", "Show Ads Debugger", static () => AdsManager.Instance.OpenDebugger().Forget())];

    public IReadOnlyDictionary<string, string> RemoteData => RemoteConfigManager.Instance.Getter.AllData();

    static AccountDataStore Store => AccountDataStore.Instance;

    public void ForceFetch() => RemoteConfigManager.Instance.FetchAndActivate().Forget();

    public void Dispose()
    {
        _ads.Dispose();
        View.Dispose();
    }

    void TellVisible(bool pages, bool monitor)
    {
        bool wasVisible = _isVisible;
        _isVisible = pages || monitor;
        if (_isVisible != wasVisible)
            Isolated.Raise(OnDebuggerVisible, _isVisible);
    }
}
