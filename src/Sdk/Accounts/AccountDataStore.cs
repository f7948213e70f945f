using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>Who plays, and on which device. All of it is at hand at once; the account manager keeps it up to date. For the main thread.</summary>
public sealed class AccountDataStore
{
    /// <summary>In seconds. Changes that come together are told once.</summary>
    const double Window = 0.1;

    static readonly IReadOnlyDictionary<AuthType, Credential> _none = new Dictionary<AuthType, Credential>();
    static readonly Static<AccountDataStore> _current = new();

    internal readonly BehaviorSubject<DeviceRecord?> DeviceSubject = new(null);
    internal readonly BehaviorSubject<PelkoUser?> UserSubject = new(null);
    internal readonly BehaviorSubject<AccountDataStatus> StatusSubject = new(AccountDataStatus.Idle);
    internal readonly BehaviorSubject<FirebaseUser?> FirebaseUserSubject = new(null);
    internal readonly BehaviorSubject<DateTimeOffset?> FirebaseTokenSubject = new(null);
    internal readonly BehaviorSubject<IReadOnlyDictionary<AuthType, Credential>> CredentialsSubject = new(_none);
    internal readonly BehaviorSubject<IReadOnlyDictionary<AuthType, Credential>> DiscreteCredentialsSubject = new(_none);

    public static AccountDataStore Instance => _current.GetOrMake(static () => new AccountDataStore());

    /// <summary>Null before the account manager has prepared the account.</summary>
    public PelkoUser? User => UserSubject.Value;

    /// <summary>Stays the same for as long as the player's files exist.</summary>
    public string? Uid => User?.Uid;

    public bool HasUid => !string.IsNullOrEmpty(Uid);

    /// <summary>Null before the device was registered.</summary>
    public DeviceRecord? CurrentDevice => DeviceSubject.Value;

    public AccountDataStatus AccountDataStatus => StatusSubject.Value;

    public FirebaseUser? FirebaseUser => FirebaseUserSubject.Value;

    public DateTimeOffset? FirebaseTokenLastRefreshTime => FirebaseTokenSubject.Value;

    /// <summary>The ways in which the player has signed in.</summary>
    public IReadOnlyDictionary<AuthType, Credential> Credentials => CredentialsSubject.Value;

    /// <summary>Those kept apart from the account.</summary>
    public IReadOnlyDictionary<AuthType, Credential> DiscreteCredentials => DiscreteCredentialsSubject.Value;

    /// <summary>Whether nobody has signed in by name.</summary>
    public bool IsAnonymous => !HasUid || (Credentials.Count == 1 && Credentials.ContainsKey(AuthType.Anonymous));

    /// <summary>The account and the device as testers see them, without tokens.</summary>
    public Dictionary<string, string> ToKvData() => new()
    {
        ["status"] = AccountDataStatus.ToString(),
        ["uid"] = Uid ?? "",
        ["created_at"] = PropertyText.From((long)(User?.CreatedAtTimestamp ?? 0)),
        ["device_id"] = CurrentDevice?.DeviceId ?? "",
        ["cloud_user_id"] = FirebaseUser?.UserId ?? "",
        ["credentials"] = string.Join(", ", Credentials.Keys.Concat(DiscreteCredentials.Keys)),
    };

    /// <summary>The account now and after each change. What changes within 100 ms is told once, at their end.</summary>
    public IObservable<Account> ObservableAccount => Observable.Create<Account>(observer =>
    {
        Account? latest = null;
        return Observable.CombineLatest(UserSubject, DeviceSubject, FirebaseUserSubject, CredentialsSubject, DiscreteCredentialsSubject,
            static (user, device, cloud, credentials, discrete) => new Account(user, device, cloud, credentials, discrete)).Subscribe(account =>
        {
            bool isWaiting = latest is not null;
            latest = account;
            if (!isWaiting)
                Tell().Forget();
        });

        async Task Tell()
        {
            await RealClock.Wait(Window);
            var account = latest!;
            latest = null;
            observer.OnNext(account);
        }
    });
}
