namespace Pelko;

/// <summary>What the SDK tells the game. All are called on the main thread.</summary>
public sealed class SdkCallbacks
{
    /// <summary>Hears whether the start-up got through.</summary>
    public Action<bool>? OnSdkInitComplete;

    /// <summary>With true when the program is set aside, with false when it goes on.</summary>
    public Action<bool>? OnAppPaused;

    /// <summary>The program ends, or is set aside and may never come back.</summary>
    public Action? OnAppQuit;

    /// <summary>After each fetch of tunable values, with whether it succeeded.</summary>
    public Action<bool>? OnRemoteFetchComplete;

    /// <summary>From now on advertisements can be loaded.</summary>
    public Action? OnAdsInitComplete;
}
