namespace Pelko;

public enum CredentialErrorCode
{
    InitializationFailed = 0,
    AuthenticationFailed = 1,
    AuthenticationCancelled = 2,
    RequestRefused = 3,
    PlayerDataNotFound = 4,
    AuthCodeRequestFailed = 5,
}

/// <summary>A way to sign in has failed.</summary>
public sealed class CredentialException(CredentialErrorCode code, string message, Exception? cause = null) : Exception(message, cause)
{
    public CredentialErrorCode ErrorCode { get; } = code;
}
