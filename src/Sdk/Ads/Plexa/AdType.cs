namespace Pelko.PlexaAds;

/// <summary>The formats that the mediation knows.</summary>
public enum AdType
{
    Banner = 0,
    Interstitial = 1,
    Rewarded = 2,
    MRec = 3,
}

/// <summary>The networks behind the mediation.</summary>
public enum AdPlatformType
{
    AdMob = 0,
    AMZ = 1,
    FB = 2,
    ULP = 3,
    MAX = 4,
    TP = 5,
    Pangle = 6,
    Invalid = 7,
    Test = 8,
}
