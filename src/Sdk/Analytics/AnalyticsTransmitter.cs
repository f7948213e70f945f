namespace Pelko;

/// <summary>Carries events to one more receiver. The hub calls it: once to prepare, once to initialize, then for each event.</summary>
public abstract class AnalyticsTransmitter
{
    /// <summary>Awaited by the start-up; sends nothing yet.</summary>
    public virtual Task Prepare() => Task.CompletedTask;

    public virtual Task Initialize() => Task.CompletedTask;

    public virtual void SetConsent(ConsentData consent)
    {
    }

    /// <param name="capabilities">What the event is meant for, with all that it has reached already.</param>
    /// <returns>What the event has reached now; the empty set when it is not sent, or only later.</returns>
    public abstract AnalyticsCapabilities Transmit(
        string name, IReadOnlyDictionary<string, object?> parameters, AnalyticsCapabilities capabilities, AppEventOptions? options);

    /// <summary>Tells what an advertisement has earned.</summary>
    /// <param name="parameters">The same as the log shows it.</param>
    /// <returns>As <see cref="Transmit"/>.</returns>
    public virtual AnalyticsCapabilities TransmitAdRevenue(ImpressionData impression, IReadOnlyDictionary<string, object?> parameters) =>
        AnalyticsCapabilities.EmptyCapabilities;

    /// <summary>Tells something about the player. Ids come this way too, such as "appsflyer_id".</summary>
    public abstract void TransmitProperty(string key, string value);

    /// <summary>Notes an event that <see cref="Transmit"/> held back and that has been sent only now.</summary>
    protected static void DeferredRecordEvent(string name, IReadOnlyDictionary<string, object?> parameters, AnalyticsCapabilities capabilities) =>
        PelkoAnalytics.Instance.DeferredRecordEvent(name, parameters, capabilities);
}

/// <summary>What one event asks for.</summary>
/// <param name="Capabilities">Null for the usual ones.</param>
public sealed record AppEventOptions(AnalyticsCapabilities? Capabilities = null, EventParamsConvertor? AppsflyerParamsConvertor = null);
