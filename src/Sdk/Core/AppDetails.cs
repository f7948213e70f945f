namespace Pelko;

/// <summary>Under which names the app is known, and where its makers can be found. What they don't offer is empty.</summary>
public sealed record AppDetails
{
    /// <summary>The app's id at its makers' backend.</summary>
    public string SaasAppId { get; init; } = "";

    /// <summary>The host name of the app's own web site.</summary>
    public string Authority { get; init; } = "";

    /// <summary>Address below which the app's files are stored.</summary>
    public string StoragePrefix { get; init; } = "";

    /// <summary>Address below which the app's files lie on the content network.</summary>
    public string DefaultCdnPrefix { get; init; } = "";

    /// <summary>Address of the app's page in Android's store.</summary>
    public string AndroidGooglePlayUrl { get; init; } = "";

    /// <summary>Address of the app's page in Apple's store.</summary>
    public string IosAppStoreUrl { get; init; } = "";

    /// <summary>Address of the privacy policy.</summary>
    public string PolicyUrl { get; init; } = "";

    /// <summary>Address of the terms of service.</summary>
    public string TermsUrl { get; init; } = "";

    /// <summary>The support's e-mail address, without a scheme.</summary>
    public string EmailUrl { get; init; } = "";

    /// <summary>The id under which stores know the app.</summary>
    public string PackageName { get; init; } = "";

    /// <summary>The same, as it was called before.</summary>
    public string AppId
    {
        get => PackageName;
        init => PackageName = value;
    }

    /// <summary>The same for stores that speak of bundles.</summary>
    public string BundleId { get; init; } = "";

    public string FacebookAppId { get; init; } = "";

    /// <summary>With it the games platform's players sign in.</summary>
    public string GameServiceClientId { get; init; } = "";
}
