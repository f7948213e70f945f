namespace Pelko.PlexaAds;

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
