using System.Reactive.Linq;
using System.Reactive.Threading.Tasks;
using Engine;

namespace Pelko;

/// <summary>
/// Asks the player for consent where the law wants it, at most once in seven days, and tells the answer to analytics. Testers can say with
/// two stored properties which device they test on, and where it is taken to be.
/// </summary>
public static class ConsentManager
{
    /// <summary>In seconds, for a network to come back. A question later than that would come in the middle of the game.</summary>
    const double Patience = 10;

    static readonly TimeSpan _rest = TimeSpan.FromDays(7);
    static readonly PropertyKey
        _shown = Key("shown_consent"), _lastTime = Key("latest_shown_consent_time"),
        _testDevice = Key("consent_test_device_id"), _geography = Key("consent_debug_geography");

    static readonly Static<IConsentAgent> _agent = new();
    static readonly Static<Task<UMPConsentStatus>> _request = new();

    /// <summary>Can be replaced before the SDK starts.</summary>
    public static IConsentAgent Agent
    {
        get => _agent.GetOrMake(static () => new NoConsentNeeded());
        set => _agent.Value = value;
    }

    public static async Task Initialize()
    {
        if (PelkoSdk.Deployment.EnabledCustomConsents)
            Log.I("[SDK] --- custom consents enabled, skipping consent request ---");
        else if (await RequestConsents() == UMPConsentStatus.NotAvailable && await NetworkComesBack())
            await RequestConsents();

        // Only phones of another make ask the player whether a game may follow them.
        PelkoAnalytics.Instance.SetUserProperty("att_status", "authorized");
    }

    /// <summary>A question that could not be asked counts as none, and comes again at the next start. A call while one is open waits for the same answer.</summary>
    /// <returns><see cref="UMPConsentStatus.Unknown"/> when it was not yet time to ask.</returns>
    public static Task<UMPConsentStatus> RequestConsents() => _request.Value is { IsCompleted: false } open ? open : _request.Value = Request();

    /// <summary>Forgets the player's answer, so that the next start asks again.</summary>
    public static void ResetGdpr()
    {
        Agent.ResetGDPR();
        PelkoProperty.Instance.Remove(_lastTime);
    }

    static async Task<UMPConsentStatus> Request()
    {
        var status = await Ask();
        PelkoAnalytics.Instance.SetConsent(Agent.Consent);
        return status;
    }

    static async Task<UMPConsentStatus> Ask()
    {
        long now = DateTimeUtils.CurrentTimeInMillis();
        long last = PropertyText.ToLong(PelkoProperty.Instance.GetStringOrNull(_lastTime)) ?? 0;
        if (Math.Abs(now - last) <= _rest.TotalMilliseconds)
            return UMPConsentStatus.Unknown;
        Log.I("[SDK] --- Start RequestGdpr ---");
        var geography = (UMPConsentDebugGeography)PelkoProperty.Instance.GetInt(_geography, (int)UMPConsentDebugGeography.EEA);
        string? testDevice = PelkoProperty.Instance.GetStringOrNull(_testDevice);
        Log.D($"RequestGdpr! debugGeography:{geography} testDeviceId:{testDevice}", "Ads");
        var status = await Agent.RequestGDPR(testDevice, geography);
        Log.I($"[SDK] --- Consent Status result:{status} ---");
        PelkoProperty.Instance.SetBool(_shown, true);
        if (status != UMPConsentStatus.NotAvailable)
            PelkoProperty.Instance.SetLong(_lastTime, now);
        return status;
    }

    /// <summary>False where it was never gone.</summary>
    static async Task<bool> NetworkComesBack()
    {
        if (NetworkUtils.IsNetworkConnected())
            return false;
        var connected = NetworkUtils.ObservableConnectivityTrack.FirstAsync(static track => track.IsConnected).ToTask();
        return await Task.WhenAny(connected, RealClock.Wait(Patience)) == connected;
    }

    static PropertyKey Key(string name) => PropertyKey.General(name, "consent");
}
