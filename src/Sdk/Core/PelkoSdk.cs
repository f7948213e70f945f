using Engine;

namespace Pelko;

/// <summary>The SDK as the game asks it about itself.</summary>
public static class PelkoSdk
{
    static readonly Static<AppDetails> _details = new();

    /// <summary>Empty until an app has told its own.</summary>
    public static AppDetails Details
    {
        get => _details.GetOrMake(static () => new AppDetails());
        set => _details.Value = value;
    }
}

/// <summary>Where the app's makers can be found. What they don't offer is empty.</summary>
public sealed record AppDetails
{
    /// <summary>Address of the privacy policy.</summary>
    public string PolicyUrl { get; init; } = "";

    /// <summary>Address of the terms of service.</summary>
    public string TermsUrl { get; init; } = "";

    /// <summary>The support's e-mail address, without a scheme.</summary>
    public string EmailUrl { get; init; } = "";
}
