using System.Text.Json.Serialization;
using Engine;

namespace Pelko;

/// <summary>The player of the games platform, as a way to sign in.</summary>
public sealed class GamesCredential(string playerId, string playerName) : Credential
{
    /// <summary>A secret for the next sign-in alone. It is neither stored nor told.</summary>
    string _authCode = "";

    [JsonPropertyName("playerId")] public string PlayerId => playerId;

    [JsonPropertyName("playerName")] public string PlayerName => playerName;

    public override AuthType AuthType => AuthType.Game;

    public override IAuthBody AuthBody => new PlayGameLoginAuthBody(PlayerId, _authCode, PelkoSdk.Deployment.GameBindStrategy);

    public override bool IsValid => PlayerId != "";

    /// <returns>Null for a text that is no such credential, which is logged.</returns>
    public static GamesCredential? FromJson(string text)
    {
        try
        {
            return Json.Read<GamesCredential>(text) is { IsValid: true } credential ? credential : null;
        }
        catch (FormatException fault)
        {
            Log.W($"A stored games credential can't be read: {fault.Message}", nameof(GamesCredential));
            return null;
        }
    }

    public override string ToJson() => Json.Write(this);

    /// <summary>Gets a new code for a backend.</summary>
    public override async Task<Credential> RefreshAsync()
    {
        try
        {
            _authCode = await GooglePlayGamesAuthAgent.Instance.RequestServerAuthCodeAsync();
            return this;
        }
        catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
        {
            throw new CredentialException(CredentialErrorCode.AuthCodeRequestFailed, "Could not retrieve server auth code", fault);
        }
    }

    public override string ToString() => $"{nameof(GamesCredential)} {PlayerId} ({PlayerName}), {IssuedSource}";
}

/// <summary>With what a backend signs in a player of the games platform.</summary>
public sealed record PlayGameLoginAuthBody(
    [property: JsonPropertyName("playerId")] string PlayerId,
    [property: JsonPropertyName("authCode")] string AuthCode,
    [property: JsonPropertyName("bindStrategy")] BindCredentialStrategy Strategy) : IAuthBody
{
    public string ToJson() => Json.Write(this);

    public override string ToString() => $"{nameof(PlayGameLoginAuthBody)}{{{PlayerId}}}";
}
