using System.Reactive.Disposables;
using Engine;

namespace Pelko.Debugger;

/// <summary>The SDK's own rows. What they show is read anew each time; tokens are shown, but never logged.</summary>
sealed class PelkoDebugView
{
    const string Version = "2.0.0", Account = "Account", RemoteTab = "Remote";

    /// <summary>Can be read in both themes.</summary>
    const string Green = "#6BA03A", Blue = "#4C97C9";

    static readonly VLabelStyle _strong = new(Weight: FontWeight.Bold), _missing = new(Color: new Color(0.85f, 0.51f, 0.17f));

    readonly DebuggerViewRoot _root;
    readonly SerialDisposable _configs = new();

    public PelkoDebugView(DebuggerViewRoot root)
    {
        _root = root;
        FillInfo();
        FillAccount();
        FillAds();
        FillRemote(RemoteConfigManager.Instance.Getter);
    }

    static AccountDataStore Store => AccountDataStore.Instance;

    DebugOptionsController Options => _root.Options;

    /// <summary>Brings a tab up to date that is about to be seen. The remote configuration then stays so.</summary>
    public void Open(string tab)
    {
        Log.D($"=== Open Tab: {tab} ===");
        _configs.Disposable = tab == RemoteTab ? RemoteConfigManager.Instance.ObserveConfigGetter().Subscribe(FillRemote) : null;
        if (tab == Account)
            FillAccount();
    }

    public void Close() => _configs.Disposable = null;

    void FillInfo()
    {
        Add("Info/Pelko SDK", static () => LegacySDKProxy.SdkVersion);
        Add("Info/.NET Version", static () => $"{Environment.Version}");
        Add("Info/Name", static () => MazeTumultAppSpec.Instance.AppName);
        Add("Info/Bundle Id", static () => PelkoSdk.Details.AppId);
        Add("Info/Version", static () => BasicSettings.Instance.Version.Get());
        Add("Info/Device ID", static () => Store.CurrentDevice?.DeviceId).AddCopyButton();
        // Nothing on this machine gives any of these.
        foreach (string id in new[] { "Push Token", "Firebase App Id", "Adjust Id", "IDFA", "GSADID" })
            Add($"Info/{id}", static () => null).AddCopyButton();
        Add("Info/Debug Mode", static () => BasicSettings.Instance.DebugMode.Get() ? "true" : "false");
        Add("Info/Screen size", static () => $"{Screen.Width} x {Screen.Height}");
        Options.AddOption("Info/Dev", static () => "Send Offline Log to Dev", static () => LegacySDKProxy.SendLogToDev().Forget());
        Options.AddOption($"Info/Debugger ({Version})", static () => $"Quit Debugger ({Version})", _root.CloseAll);
    }

    void FillAccount()
    {
        Options.DeleteTable(Account);
        if (Store.User is not { } user)
        {
            AddNotice("No User Logged In");
            return;
        }
        Add("Account/Is User", () => $"{user.NewUser}");
        Add("Account/User ID", () => user.Uid).AddCopyButton();
        Add("Account/Created At", () => PropertyText.From((long)user.CreatedAtTimestamp)).AddCopyButton();
        Add("Account/Uid2Identity", () => user.Uid2Identity).AddCopyButton();
        Add("Account/Game Bind Strategy", static () => $"{PelkoSdk.Deployment.GameBindStrategy}").AddCopyButton();
        AddDetails("Account/Auth Token", "Auth Token Details", () => Known(user.Token));
        AddCredentials("Credentials", "Credential Details", Store.Credentials);
        AddCredentials("Discrete Credentials", "Discrete Credential Details", Store.DiscreteCredentials);
        Add("Account/Firebase User Id", static () => Store.FirebaseUser?.UserId).AddCopyButton();
        Add("Account/Firebase User Name", static () => Store.FirebaseUser?.DisplayName).AddCopyButton();
        Add("Account/Firebase User Email", static () => Store.FirebaseUser?.Email).AddCopyButton();
        AddDetails("Account/Firebase Token", "Firebase Token Details", () => $"LastRefreshTime: {Known($"{Store.FirebaseTokenLastRefreshTime:u}")}\n\n{Known(user.FirebaseToken)}")
            .AddButton("Refresh manually", AccountManager.Instance.ForceRefreshFirebaseToken, "button");
    }

    void AddCredentials(string name, string dialog, IReadOnlyDictionary<AuthType, Credential> credentials)
    {
        if (credentials.Count == 0)
            AddNotice($"No {name} Found");
        else
            Add($"Account/{name}", () => $"{credentials.Count} {name.ToLowerInvariant()} found");
        foreach (var (type, credential) in credentials)
            Options.AddOption($"Account/{type}").AddButton("Details", () => ShowDetails(dialog, $"{credential}"), "button");
    }

    void FillAds()
    {
        AddUnit("Ads/Banner Id", AdType.Banner, static () => PelkoSdk.AdsProfile.BannerId);
        AddUnit("Ads/Interstitial Id", AdType.Interstitial, static () => PelkoSdk.AdsProfile.InterstitialId);
        AddUnit("Ads/Rewarded Id", AdType.Rewarded, static () => PelkoSdk.AdsProfile.RewardsId);
        Options.AddOption("Ads/Debugger", static () => "Show Ads Debugger", () =>
        {
            AdsManager.Instance.OpenDebugger().Forget();
            _root.ShowMonitor();
        });
    }

    /// <summary>Also tells what the monitor has seen of the format.</summary>
    void AddUnit(string uri, AdType type, Func<AdUnitId?> unit) =>
        Add(uri, () => unit()?.Id).SetDetails(() => $"The monitor saw {_root.AdStatus.Count(type)}", () => ShowDetails($"{type} Events", Known(_root.AdStatus.Tell(type))));

    void FillRemote(RemoteConfigGetter configs)
    {
        Options.DeleteTable(RemoteTab);
        Options.AddOption("Remote/Update", static () => "Force fetch", static () => RemoteConfigManager.Instance.FetchAndActivate().Forget());
        foreach (var (key, value) in configs.AllData())
        {
            AddDetails($"Remote/{key}", "Remote Config Details", () => value).Title =
                key.Replace("[Remote]", $"<color={Green}>[Remote]</color>").Replace("[Default]", $"<color={Blue}>[Default]</color>");
        }
    }

    OptionModel Add(string uri, Func<string?> content) => Options.AddOption(uri, () => Known(content()));

    void AddNotice(string text) => Options.AddOption($"Account/{text}").TitleStyle = _missing;

    OptionModel AddDetails(string uri, string dialog, Func<string> details)
    {
        var option = Options.AddOption(uri).SetDetails(details, () => ShowDetails(dialog, details()));
        option.TitleStyle = _strong;
        return option;
    }

    void ShowDetails(string title, string details) => _root.ShowDialog(title, details, "复制到剪贴板", "关闭", copies =>
    {
        if (copies)
            Host.Clipboard = details;
    });

    static string Known(string? text) => string.IsNullOrEmpty(text) ? "N/A" : text;
}
