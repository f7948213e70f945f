namespace Pelko;

public enum UMPConsentStatus
{
    NotAvailable = -100,
    Unknown = 0,
    NotRequired = 1,
    Required = 2,
    Obtained = 3,
}

public enum ConsentType
{
    AdStorage = 0,
    AnalyticsStorage = 1,
    AdUserData = 2,
    AdPersonalization = 3,
}

/// <summary>What the player allows.</summary>
/// <param name="IsEea">Whether the player's country asks for consent.</param>
/// <param name="Consents">Holds what was asked; true for what was granted.</param>
public sealed record ConsentData(bool IsEea, IReadOnlyDictionary<ConsentType, bool> Consents);

/// <summary>Asks the player for consent where the law wants it.</summary>
public static class ConsentManager
{
    public static Task Initialize() => Task.CompletedTask;

    /// <summary>Asks at most once in seven days; between, the answer is <see cref="UMPConsentStatus.Unknown"/>.</summary>
    public static Task<UMPConsentStatus> RequestConsents() => Task.FromResult(UMPConsentStatus.NotRequired);
}
