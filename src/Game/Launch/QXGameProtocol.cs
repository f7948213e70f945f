using Pelko;

namespace QXGame;

/// <summary>What the SDK asks of this game.</summary>
public sealed class QXGameProtocol : IPelkoSdkProtocol
{
    public IAccountAuthDelegate AccountAuthDelegate { get; } = new QXGameAuthDelegate();

    public IAdsSpecDelegate AdsSpecDelegate { get; } = new QXGameAdsSpec();

    public IAnalyticsDelegate AnalyticsDelegate { get; } = new QXGameAnalyticsSpec();
}

/// <summary>Players sign in by the platform of their games alone. The game itself has nothing against any change.</summary>
public sealed class QXGameAuthDelegate : IAccountAuthDelegate
{
    const string Tag = "Account";

    public Task<IReadOnlyList<IAuthCredentialDelegate>> BuildSupportedAuthCredentialDelegates() => Task.FromResult<IReadOnlyList<IAuthCredentialDelegate>>([new GamesCredentialDelegate()]);

    public Task<bool> OnLogin(AccountAuth? auth) => Agree($"Successfully logged in with account auth : {auth}", Tag);

    public Task<bool> OnLogout(PelkoUser? user) => Agree($"Successfully logged out with user : {user}", Tag);

    public Task<bool> OnAnonymousLogin(AccountAuth? auth) => Agree($"Successfully logged in anonymously with account auth : {auth}", Tag);

    public Task<bool> OnAnonymousLogout(PelkoUser? user) => Agree($"Successfully logged out anonymously with user : {user}", Tag);

    public Task<bool> OnConflict() => Agree("Account conflict detected.", Tag);

    public Task<bool> OnAccountDeleted() => Agree("Account has been deleted.", Tag);

    public Task<bool> OnAutoTransition(TransitionInfo transition) => Agree($"Auto switching from {transition.OldUser?.Uid} to {transition.NewUser?.Uid}");

    public Task<bool> OnSwitch(SwitchContext context) => Agree($"Switching from {context.Transition.OldUser?.Uid} to {context.Transition.NewUser?.Uid}");

    static Task<bool> Agree(string news, string tag = "")
    {
        Log.D($"[Qx-Game] {news}", tag);
        return Task.FromResult(true);
    }
}

/// <summary>Install attribution hears of the first wins and of earnings.</summary>
public sealed class QXGameAnalyticsSpec : IAnalyticsDelegate
{
    public IReadOnlyList<AnalyticsTransmitter> CustomTransmitters { get; } =
    [
        new PelkoAppsflyer(new EventTransmitStrategy(
        [
            .. PelkoSDKService.FirstMilestones.Select(static wins => new EventDefinition(PelkoSDKService.WinsEvent(wins), EventRule.Default)),
            new("ad_rev_roas_001", new EventRule(EventParamsConvertor: PelkoAppsflyer.ValueToAfRevenue)),
        ])),
    ];
}
