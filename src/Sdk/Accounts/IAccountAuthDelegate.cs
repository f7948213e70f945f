namespace Pelko;

/// <summary>Which ways to sign in the game offers, and what it wants to hear about its player. Its answers are for later use.</summary>
public interface IAccountAuthDelegate
{
    private static Task<bool> Agreed => Task.FromResult(true);

    Task<IReadOnlyList<IAuthCredentialDelegate>> BuildSupportedAuthCredentialDelegates();

    Task<bool> OnLogin(AccountAuth? auth) => Agreed;

    Task<bool> OnLogout(PelkoUser? user) => Agreed;

    Task<bool> OnAnonymousLogout(PelkoUser? user) => Agreed;

    Task<bool> OnAnonymousLogin(AccountAuth? auth) => Agreed;

    Task<bool> OnConflict() => Agreed;

    Task<bool> OnAutoTransition(TransitionInfo transition) => Agreed;

    Task<bool> OnSwitch(SwitchContext context) => Agreed;

    Task<bool> OnAccountDeleted() => Agreed;
}

/// <summary>A user and the ways in which they have signed in.</summary>
public sealed record AccountAuth(PelkoUser User, IReadOnlyCollection<AuthType> Credentials)
{
    public override string ToString() => $"{User} ({string.Join(", ", Credentials)})";
}

/// <summary>One user takes the place of another.</summary>
public sealed record TransitionInfo(PelkoUser? OldUser, PelkoUser? NewUser);

public sealed record SwitchContext(TransitionInfo Transition);
