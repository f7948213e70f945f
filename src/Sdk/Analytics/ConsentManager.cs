using Engine;

namespace Pelko;

/// <summary>Asks the player for consent where the law wants it, at most once in seven days, and tells the answer to analytics.</summary>
public static class ConsentManager
{
    static readonly TimeSpan _rest = TimeSpan.FromDays(7);
    static readonly PropertyKey _lastTime = PropertyKey.General("latest_shown_consent_time", "consent");
    static readonly Static<IConsentAgent> _agent = new();

    /// <summary>Can be replaced before the SDK starts.</summary>
    public static IConsentAgent Agent
    {
        get => _agent.GetOrMake(static () => new NoConsentNeeded());
        set => _agent.Value = value;
    }

    public static async Task Initialize()
    {
        await RequestConsents();
        PelkoAnalytics.Instance.SetConsent(Agent.Consent);
    }

    /// <summary>A question that could not be asked counts as none, and comes again at the next start.</summary>
    /// <returns><see cref="UMPConsentStatus.Unknown"/> when it was not yet time to ask.</returns>
    public static async Task<UMPConsentStatus> RequestConsents()
    {
        long now = DateTimeUtils.CurrentTimeInMillis();
        long last = PropertyText.ToLong(PelkoProperty.Instance.GetStringOrNull(_lastTime)) ?? 0;
        if (Math.Abs(now - last) <= _rest.TotalMilliseconds)
            return UMPConsentStatus.Unknown;
        Log.I("[SDK] --- Start RequestGdpr ---");
        var status = await Agent.RequestGDPR();
        Log.I($"[SDK] --- Consent Status result:{status} ---");
        if (status != UMPConsentStatus.NotAvailable)
            PelkoProperty.Instance.SetLong(_lastTime, now);
        return status;
    }
}
