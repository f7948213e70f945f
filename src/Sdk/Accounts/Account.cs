using System.Text.Json.Serialization;

namespace Pelko;

/// <summary>All that is known of the player at one moment.</summary>
public sealed record Account(
    PelkoUser? PelkoUser, DeviceRecord? Device, FirebaseUser? FirebaseUser,
    IReadOnlyDictionary<AuthType, Credential> Credentials, IReadOnlyDictionary<AuthType, Credential> DiscreteCredentials);

/// <summary>The player as this SDK knows them. Tokens are neither stored nor told.</summary>
public sealed record PelkoUser(string Uid, ulong CreatedAtTimestamp = 0)
{
    [JsonIgnore] public string Token { get; init; } = "";

    [JsonIgnore] public string FirebaseToken { get; init; } = "";

    /// <summary>Made in this run.</summary>
    [JsonIgnore] public bool NewUser { get; init; }

    public string? Uid2Identity { get; init; }

    public override string ToString() => Uid;
}

public sealed record DeviceRecord(string DeviceId);

/// <summary>The player as the cloud knows them.</summary>
public sealed record FirebaseUser(string UserId, string DisplayName, string Email);

public enum AccountDataStatus
{
    Idle = 0,
    Initializing = 1,
    Initialized = 2,
    /// <summary>Sign-ins that began with the game still run.</summary>
    Waiting = 3,
    Error = 4,
}
