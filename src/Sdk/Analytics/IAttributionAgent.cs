using Pelko.Norvex.Platform.Tools;

namespace Pelko;

/// <summary>The app at the service that tells where its players come from. The key is a secret.</summary>
/// <param name="DebugMode">Whether the service tells in its own log what it does.</param>
public sealed record AppsFlyerConfig(string DevKey = "", string AppId = "", bool DebugMode = false);

/// <summary>The service that tells where the app's players come from.</summary>
public interface IAttributionAgent
{
    /// <summary>Lets the rest work. Where it throws it is called again later.</summary>
    void Start(AppsFlyerConfig config, string deviceId);

    /// <summary>This installation's id there, "" while it has none.</summary>
    string GetAppsFlyerId();

    /// <summary>What led to the installation, as a JSON object; it may be known long after the start.</summary>
    Task<string> GetConversionData();

    void SendEvent(string name, IReadOnlyDictionary<string, string> parameters);

    /// <summary>Tells what one showing of an advertisement has earned.</summary>
    /// <param name="network">Who has paid.</param>
    /// <param name="mediation">The service's number for whoever has chosen that network.</param>
    /// <param name="currency">Three letters.</param>
    /// <param name="parameters">"country", "ad_unit", "ad_type" and "placement", each "unknown" where nobody tells.</param>
    void LogAdRevenue(string network, int mediation, string currency, double revenue, IReadOnlyDictionary<string, string> parameters);

    /// <param name="usage">Whether the player's data may be used; null for what nobody has asked, as in the next.</param>
    void SetConsentData(bool isGdpr, bool? usage, bool? personalization);
}

/// <summary>Every player has come by themselves, and nothing is sent.</summary>
sealed class LocalAttribution : IAttributionAgent
{
    public void Start(AppsFlyerConfig config, string deviceId)
    {
    }

    public string GetAppsFlyerId() => PlatformUtils.AndroidId;

    public Task<string> GetConversionData() => Task.FromResult("""{"af_status":"Organic"}""");

    public void SendEvent(string name, IReadOnlyDictionary<string, string> parameters)
    {
    }

    public void LogAdRevenue(string network, int mediation, string currency, double revenue, IReadOnlyDictionary<string, string> parameters)
    {
    }

    public void SetConsentData(bool isGdpr, bool? usage, bool? personalization)
    {
    }
}
