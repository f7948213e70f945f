namespace Pelko;

/// <summary>How a question for consent ended.</summary>
public enum UMPConsentStatus
{
    NotAvailable = -100,
    Unknown = 0,
    NotRequired = 1,
    Required = 2,
    Obtained = 3,
}

/// <summary>Where a test device is taken to be.</summary>
public enum UMPConsentDebugGeography
{
    Disabled = 0,
    EEA = 1,
    NotEEA = 2,
}

/// <summary>What the player allows; null for what nobody has asked.</summary>
/// <param name="IsEea">Whether the player lives where consent is needed.</param>
public sealed record ConsentData(bool IsEea, bool? AdUserData = null, bool? AdPersonalization = null);

/// <summary>Shows the question for consent and keeps the answer.</summary>
public interface IConsentAgent
{
    /// <summary>The latest answer, also of earlier runs.</summary>
    ConsentData Consent { get; }

    /// <param name="testDeviceId">Null where nobody tests.</param>
    Task<UMPConsentStatus> RequestGDPR(string? testDeviceId, UMPConsentDebugGeography geography);

    /// <summary>Forgets the answer.</summary>
    void ResetGDPR();
}

/// <summary>Asks nobody, since nothing that the game notes leaves the machine.</summary>
sealed class NoConsentNeeded : IConsentAgent
{
    public ConsentData Consent { get; } = new(false);

    public Task<UMPConsentStatus> RequestGDPR(string? testDeviceId, UMPConsentDebugGeography geography) => Task.FromResult(UMPConsentStatus.NotRequired);

    public void ResetGDPR()
    {
    }
}
