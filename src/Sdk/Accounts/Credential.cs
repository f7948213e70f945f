using System.Text.Json.Serialization;

namespace Pelko;

/// <summary>How a credential came to the account.</summary>
public enum CredentialIssuedSource
{
    Unknown = 0,
    Auth = 1,
    Bind = 2,
}

/// <summary>What happens when a credential that is to join an account belongs to another one.</summary>
public enum BindCredentialStrategy
{
    ForceBind = 0,
    PromptOnConflict = 1,
    IgnoreOnConflict = 2,
}

/// <summary>What a backend is sent to sign in. Its text form is for logs and holds no secret.</summary>
public interface IAuthBody
{
    string ToJson();
}

/// <summary>What one way to sign in knows of the player.</summary>
public abstract class Credential
{
    [JsonPropertyName("issuedSource")]
    public CredentialIssuedSource IssuedSource { get; set; }

    [JsonIgnore] public abstract AuthType AuthType { get; }

    /// <summary>Made anew at each call.</summary>
    [JsonIgnore] public abstract IAuthBody AuthBody { get; }

    [JsonIgnore] public abstract bool IsValid { get; }

    /// <summary>The form that is stored, without anything secret.</summary>
    public abstract string ToJson();

    /// <summary>Asks for what must be new at each sign-in, and answers this credential.</summary>
    /// <exception cref="CredentialException">It can't be had.</exception>
    public abstract Task<Credential> RefreshAsync();
}
