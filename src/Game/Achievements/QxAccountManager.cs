using System.Reactive.Linq;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Signs the player in to the games platform, and knows whether they are.</summary>
public sealed class QxAccountManager : Singleton<QxAccountManager>
{
    const string Tag = "Account";
    const float NoticeSeconds = 1.2f;

    /// <summary>Whether the player is signed in: now, and whenever that changes.</summary>
    public IObservable<bool> ObservableGameLogin =>
        AccountDataStore.Instance.ObservableAccount.Select(static _ => IsUserLoginGameService()).DistinctUntilChanged();

    /// <summary>Logs from now on who plays.</summary>
    public void Init() => AccountDataStore.Instance.ObservableAccount.Subscribe(LogAccountSnapshot);

    public static bool IsUserLoginGameService() => GooglePlayGamesAuthAgent.Instance.IsAuthenticated;

    /// <summary>Asks the player to sign in, unless they are. Without a network they are told so.</summary>
    /// <returns>Whether the player is signed in.</returns>
    public static async Task<bool> LoginGameService()
    {
        if (IsUserLoginGameService())
            return true;
        if (!NetworkUtils.IsNetworkConnected())
        {
            NotificationPopup.Tell(QxTranslationKey.NetWorkNoConnectKey, NoticeSeconds);
            return false;
        }
        try
        {
            await GooglePlayGamesCredentialProvider.SignInAsync();
        }
        catch (CredentialException fault)
        {
            Log.D($"[Qx-Game] LoginWithGame failed: {fault.Message}", Tag);
            return false;
        }
        await AccountManager.Instance.LoginWith(AuthType.Game);
        return true;
    }

    public static async Task LogoutGameService()
    {
        var user = await AccountManager.Instance.LogoutAsync(false, new HashSet<AuthType> { AuthType.Game });
        Log.I($"[Qx-Game] GameService logout {(user is null ? "failed" : "success")}", Tag);
    }

    /// <returns>Null while the player has no account.</returns>
    public static PelkoUser? GetUserAccountInfo() => AccountDataStore.Instance.User;

    static void LogAccountSnapshot(Account account)
    {
        var store = AccountDataStore.Instance;
        if (store.AccountDataStatus == AccountDataStatus.Initialized)
        {
            Log.I($"[Qx-Game] Account Changed: IsAnonymous={store.IsAnonymous}, HasUid={store.HasUid}, GameServiceLogin={IsUserLoginGameService()} "
                + $"PelkoUser:{account.PelkoUser} Credentials:{string.Join(' ', account.Credentials.Keys)}", Tag);
        }
    }
}
