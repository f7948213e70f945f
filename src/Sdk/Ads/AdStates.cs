namespace Pelko;

/// <summary>What happens to an advertisement.</summary>
public enum AdEvent
{
    AdLoaded = 0,
    AdLoadFailed = 1,
    AdDisplayed = 2,
    AdDisplayFailed = 3,
    AdClick = 4,
    AdHidden = 5,
    AdRewarded = 6,
    AdAmazonRequestCompleted = 7,
}

public enum AdType
{
    Banner = 0,
    Interstitial = 1,
    Rewarded = 2,
    MRec = 3,
    Native = 4,
    Unknown = 5,
}

public enum AdState
{
    Created = 0,
    Loading = 1,
    Failed = 2,
    Loaded = 3,
    Unknown = -100,
}

/// <summary>How a request to an advertisement ended.</summary>
public enum AdCause
{
    Success = 0,
    LoadFailed = 4,
    RequestFailed = 5,
    InvalidInstance = 23,
}
