namespace Pelko;

/// <summary>One way to sign in, as the account drives it.</summary>
public interface IAuthCredentialDelegate
{
    AuthType AuthType { get; }

    bool IsLogin { get; }

    /// <summary>Never fails; what goes wrong is logged.</summary>
    Task Init();

    /// <summary>Whether another player is signed in than the credential's.</summary>
    bool IsAuthChanged(Credential credential);

    /// <summary>Never fails; the result says what went wrong.</summary>
    Task<AuthResult> Login();

    /// <exception cref="NotSupportedException">One can't sign out this way.</exception>
    Task Logout();

    /// <returns>Null for a text that is no such credential.</returns>
    Credential? DeserializeCredential(string data);
}
