namespace Pelko;

/// <summary>What the SDK tells the game. All are called on the main thread.</summary>
public sealed class SdkCallbacks
{
    /// <summary>Hears whether the start-up got through.</summary>
    public Action<bool>? OnSdkInitComplete;

    /// <summary>After each fetch of tunable values, with whether it succeeded.</summary>
    public Action<bool>? OnRemoteFetchComplete;

    /// <summary>From now on advertisements can be loaded.</summary>
    public Action? OnAdsInitComplete;
}
