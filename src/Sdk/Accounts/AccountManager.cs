using Engine;

namespace Pelko;

/// <summary>
/// Makes the player known. They begin as an anonymous user whose id never changes, and may add ways to sign in. There is no
/// backend: all of it lies with the player's files, tokens and codes excepted. For the main thread.
/// </summary>
public sealed class AccountManager
{
    const string Tag = "Account", Group = "account";

    /// <summary>In seconds, for all sign-ins that began with the game.</summary>
    const double Patience = 100;

    static readonly Static<AccountManager> _current = new();
    static readonly PropertyKey _userKey = PropertyKey.General("user", group: Group), _deviceKey = PropertyKey.DeviceScopeGeneral("device", group: Group);

    readonly List<Task> _pending = [];
    IAccountAuthDelegate? _game;

    public static AccountManager Instance => _current.GetOrMake(static () => new AccountManager());

    /// <summary>Whether nobody waits any more for the sign-ins that began with the game.</summary>
    public bool IsPreparationCompleted { get; private set; }

    static AccountDataStore Store => AccountDataStore.Instance;

    /// <summary>Lets <see cref="Initialize"/> wait for a sign-in. Too late after that, which is then only logged.</summary>
    public static void AddPendingPreparation(Task signIn)
    {
        if (Instance.IsPreparationCompleted)
            Log.W("AddPendingPreparation is not allowed: EnsurePendingPreparationComplete has already been called.", Tag);
        else
            Instance._pending.Add(signIn);
    }

    /// <summary>Reads who plays, or makes them on the first start, and begins the silent sign-ins. The stored properties must be open.</summary>
    public async Task Prepare(IAccountAuthDelegate game)
    {
        _game = game;
        Store.StatusSubject.OnNext(AccountDataStatus.Initializing);
        Store.UserSubject.OnNext(ReadOrMake(_userKey, static () => new PelkoUser(Guid.NewGuid().ToString("N"), (ulong)DateTimeUtils.CurrentTimeInMillis()) { NewUser = true }));
        Store.DeviceSubject.OnNext(ReadOrMake(_deviceKey, static () => new DeviceRecord(Device.Id)));
        var ways = await game.BuildSupportedAuthCredentialDelegates();
        Store.CredentialsSubject.OnNext(ReadCredentials(ways));
        await AuthCredentialManager.Initialize(ways);
        Store.StatusSubject.OnNext(AccountDataStatus.Waiting);
    }

    /// <summary>Ends when the sign-ins have ended that began with the game, or after 100 s. The account is told then in any case.</summary>
    public async Task Initialize()
    {
        await Task.WhenAny(Task.WhenAll(_pending), RealClock.Wait(Patience));
        IsPreparationCompleted = true;
        Store.StatusSubject.OnNext(AccountDataStatus.Initialized);
        Store.CredentialsSubject.OnNext(Store.Credentials);
        foreach (var way in AuthCredentialManager.Instance.SupportedAuthCredentialDelegates)
        {
            if (way.IsLogin && (!Store.Credentials.TryGetValue(way.AuthType, out var stored) || way.IsAuthChanged(stored)))
                await LoginWith(way.AuthType);
        }
    }

    /// <summary>Adds a way to sign in to the account.</summary>
    public async Task<bool> LoginWith(AuthType type)
    {
        var result = await AuthCredentialManager.Instance.LoginWith(type);
        if (result is { IsSuccess: true, Credential: { } credential })
            return await Add(credential);
        Log.W($"Login failed for {type}. Error: {result.ErrorCause?.Message}", Tag);
        return false;
    }

    /// <summary>Takes ways to sign in from the account.</summary>
    /// <param name="switching">Another user takes over, so the game need not hear of it.</param>
    /// <returns>Who plays now; null when one of the ways knows no signing out.</returns>
    public async Task<PelkoUser?> LogoutAsync(bool switching, IReadOnlySet<AuthType> types)
    {
        try
        {
            foreach (var type in types)
                await AuthCredentialManager.Instance.Logout(type);
        }
        catch (Exception fault)
        {
            Log.W($"Logout failed: {fault.Message}", Tag);
            return null;
        }
        foreach (var type in types)
            PelkoProperty.Instance.Remove(KeyOf(type));
        Store.CredentialsSubject.OnNext(Store.Credentials.Where(entry => !types.Contains(entry.Key)).ToDictionary());
        if (!switching && _game is not null)
            await _game.OnLogout(Store.User);
        return Store.User;
    }

    /// <summary>There is no cloud whose token could be renewed.</summary>
    public void ForceRefreshFirebaseToken() => Log.D("No cloud backend, no token to refresh", Tag);

    async Task<bool> Add(Credential credential)
    {
        credential.IssuedSource = CredentialIssuedSource.Bind;
        PelkoProperty.Instance.SetString(KeyOf(credential.AuthType), credential.ToJson());
        Store.CredentialsSubject.OnNext(new Dictionary<AuthType, Credential>(Store.Credentials) { [credential.AuthType] = credential });
        return _game is null || await _game.OnLogin(new AccountAuth(Store.User!, [.. Store.Credentials.Keys]));
    }

    static Dictionary<AuthType, Credential> ReadCredentials(IReadOnlyList<IAuthCredentialDelegate> ways)
    {
        var credentials = new Dictionary<AuthType, Credential> { [AuthType.Anonymous] = new AnonymousCredential(Store.CurrentDevice!) };
        foreach (var way in ways)
        {
            string stored = PelkoProperty.Instance.GetString(KeyOf(way.AuthType), "");
            if (stored != "" && way.DeserializeCredential(stored) is { } credential)
                credentials[way.AuthType] = credential;
        }
        return credentials;
    }

    static T ReadOrMake<T>(PropertyKey key, Func<T> make)
    {
        string stored = PelkoProperty.Instance.GetString(key, "");
        try
        {
            if (stored != "")
                return Json.Read<T>(stored);
        }
        catch (FormatException fault)
        {
            Log.W($"What is stored as \"{key}\" is damaged and made anew: {fault.Message}", Tag);
        }
        var made = make();
        PelkoProperty.Instance.SetString(key, Json.Write(made));
        return made;
    }

    static PropertyKey KeyOf(AuthType type) => PropertyKey.General($"credential_{type}", group: Group);
}
