namespace QXGame;

/// <summary>A place in the game where an advertisement may come, with its rules. They are asked anew each time.</summary>
public sealed class AdsScene(string sceneName)
{
    public readonly string sceneName = sceneName;

    /// <summary>While it answers true, there is no banner. Without it there always may be one.</summary>
    public Func<bool>? IsBannerFree { get; init; }

    /// <summary>While it answers true, no page comes between levels.</summary>
    public Func<bool>? IsInterstitialFree { get; init; }

    /// <summary>Seconds from one page between levels to the next.</summary>
    public Func<int>? InterstitialCooldown { get; init; }
}
