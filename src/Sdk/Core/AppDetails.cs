namespace Pelko;

/// <summary>Where the app's makers can be found. What they don't offer is empty.</summary>
public sealed record AppDetails
{
    /// <summary>The id under which stores know the app.</summary>
    public string AppId { get; init; } = "";

    /// <summary>Address of the privacy policy.</summary>
    public string PolicyUrl { get; init; } = "";

    /// <summary>Address of the terms of service.</summary>
    public string TermsUrl { get; init; } = "";

    /// <summary>The support's e-mail address, without a scheme.</summary>
    public string EmailUrl { get; init; } = "";

    /// <summary>Address of the app's page in the store.</summary>
    public string AndroidGooglePlayUrl { get; init; } = "";

    /// <summary>Address below which the app's files lie on the content network.</summary>
    public string DefaultCdnPrefix { get; init; } = "";
}
