using Engine;
using Pelko;
using Pelko.PlexaAds;
using QXGame;

namespace Desktop;

/// <summary>The first JSON of each kind of record is slow. A worker thread writes one of each that every start needs while the game boots.</summary>
static class FirstRecords
{
    public static void WarmUp() => Task.Run(static () =>
    {
        object[] records =
        [
            new PelkoUser(""), new DeviceRecord(""),
            new PlexaAdsProfile(), new PlexaAdsConfig(0, "", new DefaultAdConfig(default, "")),
            new AdsConfig(), new MainGameConfig(), new RatingConfig(), new PerformanceConfig(), new CoinConfig(),
            new Dictionary<string, object?> { ["number"] = 0.5, ["text"] = "" },
            new Dictionary<string, int>(), new Dictionary<string, float>(), new Dictionary<string, string>(),
        ];
        Array.ForEach(records, static record => Json.Write(record));
        new GamesCredential("", "").ToJson();
    }).Forget();
}
