namespace Pelko;

public enum AuthCode
{
    Success = 0,
    Conflict = 1,
    Error = 2,
}

/// <summary>How a sign-in has ended.</summary>
public sealed record AuthResult(AuthCode Code, Credential? Credential = null, Exception? ErrorCause = null)
{
    public bool IsSuccess => Code == AuthCode.Success;

    public static AuthResult Success(Credential credential) => new(AuthCode.Success, credential);

    public static AuthResult Error(Exception cause) => new(AuthCode.Error, ErrorCause: cause);

    public override string ToString() => $"AuthResult{{code: {Code}, credential: {Credential}, errorCause: {ErrorCause}}}";
}
