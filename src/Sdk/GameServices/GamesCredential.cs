using System.Text.Json.Serialization;
using Engine;

namespace Pelko;

/// <summary>The player of the games platform, as a way to sign in.</summary>
public sealed class GamesCredential(string? playerId, string? playerName) : Credential
{
    public string PlayerId { get; } = playerId ?? "";

    public string PlayerName { get; } = playerName ?? "";

    /// <summary>A secret for the next sign-in alone, empty until it is asked for. It is neither stored nor told.</summary>
    public string AuthCode { get; private set; } = "";

    public override AuthType AuthType => AuthType.Game;

    public override IAuthBody AuthBody => new PlayGameLoginAuthBody(PlayerId, AuthCode, PelkoSdk.Deployment.BindGameCredentialStrategy);

    public override bool IsValid => PlayerId != "";

    /// <returns>Null for a text that is no such credential, which is logged.</returns>
    public static GamesCredential? FromJson(string text)
    {
        try
        {
            var stored = Json.Read<Stored>(text);
            var credential = new GamesCredential(stored.playerId, stored.playerName) { IssuedSource = stored.issuedSource };
            return credential.IsValid ? credential : null;
        }
        catch (FormatException fault)
        {
            Log.E("JSON error occurred while deserializing game credential", nameof(GamesCredential), fault);
            return null;
        }
    }

    public override string ToJson() => Json.Write(new Stored { playerId = PlayerId, playerName = PlayerName, issuedSource = IssuedSource }, indented: true);

    /// <summary>Gets a new code for a backend.</summary>
    public override async Task<Credential> RefreshAsync()
    {
        try
        {
            AuthCode = await GooglePlayGamesAuthAgent.Instance.RequestServerAuthCodeAsync();
            return this;
        }
        catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
        {
            throw new CredentialException(CredentialErrorCode.AuthCodeRequestFailed, "Could not retrieve server auth code", fault);
        }
    }

    /// <summary>Without the name, which is nobody else's business, and with the ends of the id alone: this stands in logs.</summary>
    public override string ToString() => $"{nameof(GamesCredential)} {PlayerId.ToSecretString(2)}, {IssuedSource}";

    /// <summary>With the places where others keep the code.</summary>
    sealed class Stored
    {
        public string? playerId { get; init; }

        public string? playerName { get; init; }

        public string? authCode => null;

        public string AuthCode => "";

        public CredentialIssuedSource issuedSource { get; init; }
    }
}

/// <summary>With what a backend signs in a player of the games platform. Two for the same player are equal.</summary>
public sealed record PlayGameLoginAuthBody(
    [property: JsonPropertyName("playerId")] string PlayerId,
    [property: JsonPropertyName("authCode")] string AuthCode,
    [property: JsonPropertyName("bindStrategy")] BindCredentialStrategy Strategy) : IAuthBody
{
    public string ToJson() => Json.Write(this);

    public bool Equals(PlayGameLoginAuthBody? other) => other?.PlayerId == PlayerId;

    public override int GetHashCode() => PlayerId.GetHashCode();

    public override string ToString() => $"{nameof(PlayGameLoginAuthBody)}{{{PlayerId.ToSecretString(2)}}}";
}
