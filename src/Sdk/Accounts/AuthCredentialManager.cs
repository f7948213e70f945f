using Engine;

namespace Pelko;

/// <summary>Knows the ways to sign in that the game offers.</summary>
public sealed class AuthCredentialManager
{
    static readonly Static<AuthCredentialManager> _current = new();

    readonly Dictionary<AuthType, IAuthCredentialDelegate> _delegates;

    AuthCredentialManager(IEnumerable<IAuthCredentialDelegate> delegates) => _delegates = delegates.ToDictionary(way => way.AuthType);

    /// <exception cref="InvalidOperationException">The account manager has not prepared the account.</exception>
    public static AuthCredentialManager Instance =>
        _current.Value ?? throw new InvalidOperationException("AuthCredentialManager is not initialized.");

    public IReadOnlyList<IAuthCredentialDelegate> SupportedAuthCredentialDelegates => [.. _delegates.Values];

    /// <summary>False also for a way that the game doesn't offer.</summary>
    public bool IsLogin(AuthType type) => _delegates.TryGetValue(type, out var way) && way.IsLogin;

    public Task<AuthResult> LoginWith(AuthType type) => _delegates.TryGetValue(type, out var way)
        ? way.Login()
        : Task.FromResult(AuthResult.Error(new InvalidOperationException("Delegate not found")));

    /// <exception cref="NotSupportedException">One can't sign out this way.</exception>
    public Task Logout(AuthType type) => _delegates.TryGetValue(type, out var way) ? way.Logout() : Task.CompletedTask;

    internal static async Task Initialize(IReadOnlyList<IAuthCredentialDelegate> delegates)
    {
        _current.Value = new AuthCredentialManager(delegates);
        foreach (var way in delegates)
            await way.Init();
    }
}
