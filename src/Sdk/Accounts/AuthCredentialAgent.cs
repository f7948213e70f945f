namespace Pelko;

/// <summary>Stands between a way to sign in and where its credentials come from.</summary>
public sealed class AuthCredentialAgent(IAuthCredentialProvider provider)
{
    /// <exception cref="CredentialException">The provider could not begin.</exception>
    public async Task Initialize()
    {
        Log.D("Initializing credential provider...", nameof(AuthCredentialAgent));
        if (!await provider.Initialize())
            throw new CredentialException(CredentialErrorCode.InitializationFailed, "Failed to initialize credential provider");
    }

    /// <exception cref="CredentialException">Nobody is signed in.</exception>
    public Task<Credential> GetCredential() => provider.GetCredential();
}
