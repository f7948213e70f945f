using System.Collections.Concurrent;
using Engine;

namespace Pelko.PlexaAds;

/// <summary>Starts the plugin, makes its advertisements, and brings each event to the one that it is about. May be used from any thread.</summary>
public sealed class PlexaAdsService(PlexaAdsAndroidApi api)
{
    readonly ConcurrentDictionary<(AdType, long), PlexaAdsUnit> _units = [];

    /// <summary>A showing has earned something. Raised on the plugin's thread, like the other.</summary>
    public event Action<PlexaAd>? RevenuePaid;

    /// <summary>The plugin wants an event to be counted.</summary>
    public event Action<AnalyticsEvent>? Counted;

    /// <returns>Whether advertisements can be asked for.</returns>
    public Task<bool> Initialize(PlexaAdsProfile profile) => api.Initialize(profile, OnRelayEvent, happened => Counted?.Invoke(happened));

    /// <exception cref="AdOperationException">The plugin doesn't take the configuration.</exception>
    public async Task<PlexaAdsUnit> Create(AdType type, AdUnitId unit, string configJson)
    {
        long id = await api.Create(type, configJson);
        try
        {
            await api.Initialize(type, id);
        }
        catch (AdOperationException)
        {
            api.Destroy(type, id).Forget();
            throw;
        }
        return _units[(type, id)] = new PlexaAdsUnit(api, type, id, unit);
    }

    void OnRelayEvent(RelayEvent happened)
    {
        if (happened is AdRevenuePaid(var ad))
            RevenuePaid?.Invoke(ad);
        else if (_units.TryGetValue((happened.AdType, happened.EngineId), out var unit))
            unit.Tell(happened);
    }
}
