namespace Pelko;

/// <summary>What the SDK tells the game. All are called on the main thread.</summary>
public sealed class SdkCallbacks
{
    /// <summary>With true, before the services start.</summary>
    public Action<bool>? OnFirebaseReady;

    /// <summary>Whether the account has a user in the cloud, and that user; at the start and after each change.</summary>
    public Action<bool, FirebaseUser?>? OnFirebaseUserAuthResult;

    /// <summary>Hears whether the start-up got through.</summary>
    public Action<bool>? OnSdkInitComplete;

    /// <summary>With true when the program is set aside, with false when it goes on.</summary>
    public Action<bool>? OnAppPaused;

    /// <summary>The program ends, or is set aside and may never come back.</summary>
    public Action? OnAppQuit;

    /// <summary>After each fetch of tunable values, with whether it succeeded.</summary>
    public Action<bool>? OnRemoteFetchComplete;

    public AdsCallbacks Ads { get; } = new();

    public AdsExtCallbacks AdsExt { get; } = new();
}

/// <summary>What becomes of the game's advertisements. Texts are ids of units.</summary>
public sealed class AdsCallbacks
{
    /// <summary>From now on advertisements can be loaded.</summary>
    public Action? OnAdsInitComplete;

    public Action<string>? OnBannerADStartLoad, OnInterstitialADStartLoad, OnRewardedADStartLoad;

    public Action? OnBannerADLoaded;

    public Action? OnInterstitialADLoaded, OnInterstitialADDisplayed, OnInterstitialADClicked, OnInterstitialADClosed;

    public Action<AdsBundle>? OnInterstitialAdsLoadFailed, OnInterstitialAdsDisplayFailed;

    public Action? OnRewardedADLoaded, OnRewardedADDisplayed, OnRewardedADClicked;

    /// <summary>It could not be loaded or shown.</summary>
    public Action? OnRewardADFailed;

    public Action<AdsBundle>? OnRewardedADClosed;
}

/// <summary>The same as <see cref="AdsCallbacks"/>, each with all that is known.</summary>
public sealed class AdsExtCallbacks
{
    public Action<AdsBundle>? OnBannerStartLoad, OnBannerLoaded;

    public Action<AdsBundle>? OnInterstitialStartLoad, OnInterstitialLoaded, OnInterstitialLoadFailed, OnInterstitialDisplayFailed, OnInterstitialDisplayed,
        OnInterstitialClicked, OnInterstitialClosed;

    public Action<AdsBundle>? OnRewardedStartLoad, OnRewardedLoaded, OnRewardFailed, OnRewardedDisplayed, OnRewardedClicked, OnRewardedClosed;
}
