using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>How a sign-in has ended for which the player was asked.</summary>
public enum GooglePlayGamesAuthStatus
{
    Success = 0,
    Canceled = 1,
    InternalError = 2,
    Failed = 3,
}

/// <summary>The player as the games platform knows them.</summary>
public sealed record GooglePlayGamesAuthPayload(string PlayerId, string PlayerName);

/// <summary>Signs the player in to the games platform, and tells who they are. For the main thread.</summary>
public sealed class GooglePlayGamesAuthAgent
{
    const string Tag = nameof(GooglePlayGamesAuthAgent);
    const int Attempts = 2;

    /// <summary>In seconds, for each silent attempt.</summary>
    const double Patience = 60;

    static readonly Static<GooglePlayGamesAuthAgent> _current = new();

    readonly BehaviorSubject<GooglePlayGamesAuthPayload?> _login = new(null);
    Task<bool>? _silentSignIn;

    public static GooglePlayGamesAuthAgent Instance => _current.GetOrMake(static () => new GooglePlayGamesAuthAgent());

    public bool IsAuthenticated { get; private set; }

    /// <summary>Who has signed in; null also when the platform doesn't say.</summary>
    public GooglePlayGamesAuthPayload? Player => _login.Value;

    /// <summary>Who has signed in, also before one listens.</summary>
    public IObservable<GooglePlayGamesAuthPayload> LoginSucceeded => _login.Where(static login => login is not null)!;

    static PlayGamesPlatform Platform => PlayGamesPlatform.Instance;

    /// <summary>Signs in without asking the player: once a game, whoever calls. What the player does later by hand doesn't change the answer.</summary>
    public Task<bool> EnsureAuthenticatedAsync() => _silentSignIn ??= SignInSilently();

    /// <summary>Asks the player, for as long as they take.</summary>
    public Task<GooglePlayGamesAuthStatus> ManualAuthenticateAsync()
    {
        var answer = new TaskCompletionSource<GooglePlayGamesAuthStatus>();
        Platform.ManuallyAuthenticate(status =>
        {
            Hear("manual", status);
            answer.TrySetResult(status switch
            {
                SignInStatus.Success => GooglePlayGamesAuthStatus.Success,
                SignInStatus.Canceled => GooglePlayGamesAuthStatus.Canceled,
                SignInStatus.InternalError => GooglePlayGamesAuthStatus.InternalError,
                _ => GooglePlayGamesAuthStatus.Failed,
            });
        });
        return answer.Task;
    }

    /// <summary>Gets a new code with which a backend can ask for the player. It is a secret.</summary>
    /// <exception cref="InvalidOperationException">Nobody is signed in, or there is no code.</exception>
    public async Task<string> RequestServerAuthCodeAsync()
    {
        if (!IsAuthenticated)
            throw new InvalidOperationException("User is not authenticated.");
        Log.D($"Requesting server auth code from Google Play Games with web client id : {PelkoSdk.Details.GameServiceClientId}", Tag);
        string code = await PlatformAnswer.Of<string>(static answer => Platform.RequestServerSideAccess(true, answer));
        return code != "" ? code : throw new InvalidOperationException("Could not retrieve server auth code.");
    }

    async Task<bool> SignInSilently()
    {
        for (int attempt = 1; attempt <= Attempts && !IsAuthenticated; attempt++)
        {
            var status = await Try(attempt);
            if (status != SignInStatus.InternalError)
                break;
            await Clock.NextFrame();
        }
        return IsAuthenticated;
    }

    async Task<SignInStatus> Try(int attempt)
    {
        try
        {
            return await PlatformAnswer.Of<SignInStatus>(answer => Platform.Authenticate(status =>
            {
                Hear("init", status);
                answer(status);
            }), Patience);
        }
        catch (TimeoutException)
        {
            Log.W($"Google Play Games authentication timed out after {Patience} seconds (attempt {attempt}/{Attempts}).", Tag);
            return SignInStatus.InternalError;
        }
    }

    /// <summary>An answer counts however late it comes.</summary>
    void Hear(string way, SignInStatus status)
    {
        Log.D($"Google Play Games {way} authentication status: {status}", Tag);
        if (status != SignInStatus.Success)
            return;
        IsAuthenticated = true;
        if (ReadPlayer() is { } player)
            _login.OnNext(player);
        else
            Log.W("Google Play Games login succeeded but player info is unavailable.", Tag);
    }

    static GooglePlayGamesAuthPayload? ReadPlayer() =>
        (Platform.GetUserId(), Platform.GetUserDisplayName()) is ({ Length: > 0 } id, { Length: > 0 } name) ? new(id, name) : null;
}
