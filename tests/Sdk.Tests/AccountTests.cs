namespace Pelko.Tests;

public sealed class AccountTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("account-tests-").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    /// <summary>Whoever plays stays the same, signed in or not, and nothing secret is kept.</summary>
    [Fact]
    public void PlayerStaysTheSame()
    {
        var first = Play(SignInStatus.Canceled);
        Assert.Equal([AuthType.Anonymous], first.Types);
        Assert.Equal((true, true), (first.IsAnonymous, first.IsNew));
        foreach (var status in new[] { SignInStatus.Success, SignInStatus.Canceled })
        {
            var later = Play(status);
            Assert.Equal([AuthType.Game, AuthType.Anonymous], later.Types.Order());
            Assert.Equal((first.Uid, false, false), (later.Uid, later.IsAnonymous, later.IsNew));
        }
        Assert.DoesNotContain(Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories), static file => File.ReadAllText(file).Contains("secret"));
    }

    [Fact]
    public void ChangesThatComeTogetherAreToldOnce()
    {
        using var game = new TestGame(_folder);
        SdkStorage.Open();
        List<Account> told = [];
        using var listening = AccountDataStore.Instance.ObservableAccount.Subscribe(told.Add);
        game.Finish(AccountManager.Instance.Prepare(new Way()));
        Assert.Empty(told);
        game.Step(112);
        Assert.Equal([AccountDataStore.Instance.User], told.Select(static account => account.PelkoUser));
    }

    (string? Uid, AuthType[] Types, bool IsAnonymous, bool IsNew) Play(SignInStatus status)
    {
        using var game = new TestGame(_folder);
        SdkStorage.Open();
        var platform = new TestPlatform();
        platform.SignIns.Clear();
        platform.SignIns.Enqueue(status);
        PlayGamesPlatform.Instance = platform;
        game.Finish(AccountManager.Instance.Prepare(new Way()));
        game.Finish(AccountManager.Instance.Initialize());
        var store = AccountDataStore.Instance;
        Assert.DoesNotContain(Log.DumpRecords(), line => line.Message.Contains(platform.GetUserDisplayName()));
        return (store.Uid, [.. store.Credentials.Keys], store.IsAnonymous, store.User!.NewUser);
    }

    sealed class Way : IAccountAuthDelegate
    {
        public Task<IReadOnlyList<IAuthCredentialDelegate>> BuildSupportedAuthCredentialDelegates() =>
            Task.FromResult<IReadOnlyList<IAuthCredentialDelegate>>([new GamesCredentialDelegate()]);
    }
}
