namespace Pelko;

/// <summary>Gets credentials from the games platform.</summary>
public static class GooglePlayGamesCredentialProvider
{
    static GooglePlayGamesAuthAgent Agent => GooglePlayGamesAuthAgent.Instance;

    /// <summary>Asks the player to sign in.</summary>
    /// <exception cref="CredentialException">They didn't, or could not.</exception>
    public static async Task SignInAsync()
    {
        var status = await Agent.ManualAuthenticateAsync();
        if (status == GooglePlayGamesAuthStatus.Canceled)
            throw new CredentialException(CredentialErrorCode.AuthenticationCancelled, "User canceled Play Games sign-in");
        if (status == GooglePlayGamesAuthStatus.InternalError)
            throw new CredentialException(CredentialErrorCode.AuthenticationFailed, "Internal error during authentication");
        if (status != GooglePlayGamesAuthStatus.Success)
            throw new CredentialException(CredentialErrorCode.AuthenticationFailed, $"Play Games sign-in failed with status {status}");
    }

    /// <exception cref="CredentialException">Nobody is signed in, or the platform gives no code.</exception>
    public static async Task<Credential> GetCredential()
    {
        var player = Agent.Player ?? throw new CredentialException(CredentialErrorCode.RequestRefused, "User is not authenticated");
        return await new GamesCredential(player.PlayerId, player.PlayerName).RefreshAsync();
    }
}
