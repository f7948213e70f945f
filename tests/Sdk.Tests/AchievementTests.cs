namespace Pelko.Tests;

/// <summary>What a player has achieved, kept here and at a games platform.</summary>
public sealed class AchievementTests : IDisposable
{
    static readonly Achievement Ten =
        new("Ten", "", AchievementRecordType.Incremental, 10, 5, "Ten", "Do it ten times.", new ServiceBinding(GPAchievementProvider.ProviderId, "remote", ""));

    readonly TestGame _game = new();
    readonly TestPlatform _platform = new();

    public AchievementTests() => PlayGamesPlatform.Instance = _platform;

    public void Dispose() => _game.Dispose();

    /// <summary>The greater progress wins on both sides, and what is achieved in the meantime is not lost.</summary>
    [Theory]
    [InlineData(7, 4, 0, 7)]
    [InlineData(4, 7, 0, 7)]
    [InlineData(7, 7, 1, 8)]
    [InlineData(3, 10, 1, 10)]
    [InlineData(0, 0, 0, 0)]
    public void BothSidesAreBroughtTogether(int here, int there, int meanwhile, int expected)
    {
        using var log = new LogWatch();
        var package = new GameServicePackage([Ten], new GooglePlayGamesService());
        _platform.Steps["remote"] = there;
        Achieve(here);
        package.InitializeAsync();
        GooglePlayGamesAuthAgent.Instance.EnsureAuthenticatedAsync();
        _game.Finish(package.LoadAchievements());
        Achieve(meanwhile);
        _game.Until(_platform.FinishLoad);
        _game.Until(() => package.IsGameServiceReady);

        var kept = _game.Finish(package.LoadAchievements());
        Assert.Equal(expected, kept.Sum(static record => record.Progress));
        Assert.All(kept, record => Assert.Equal(("p1:Ten", expected == 10), (record.Key, record.Unlocked)));
        Assert.Equal(expected, _platform.Steps["remote"]);
        var told = log.Of(nameof(GooglePlayGamesService));
        Assert.Equal(here < there, told.Contains($"Updated local achievement Ten from Google Play Games: {there}/10"));
        Assert.Equal(here + meanwhile > there, told.Contains($"Syncing achievement Ten: local {expected} > remote {there}, incrementing by {expected - there}"));

        void Achieve(int steps)
        {
            if (steps > 0)
                Assert.True(_game.Finish(package.Service.Advance(new AchievementStep(Ten, steps))).IsSuccess);
        }
    }

    [Fact]
    public void RecordsOfNobodyAreAddedToThePlayersOwn()
    {
        var database = GameServiceDatabase.Instance;
        _game.Finish(database.InitDatabase());
        Assert.Equal(0, Play("p1", ("both", 5)));
        Assert.Equal(0, Play(AchievementItem.LocalPlayer, ("both", 7), ("new", 3)));
        Assert.Equal(2, Play("p1"));
        Assert.Equal([("both", 10, true), ("new", 3, false)], Read());
        Assert.Equal(0, Play(AchievementItem.LocalPlayer));
        Assert.Empty(Read());

        int Play(string player, params (string Id, int Progress)[] achieved)
        {
            int moved = _game.Finish(database.SignIn(player));
            _game.Finish(database.Change([.. achieved.Select(static made => new AchievementStep(Ten with { Id = made.Id }, made.Progress))], Math.Max));
            return moved;
        }

        IEnumerable<(string, int, bool)> Read() =>
            _game.Finish(database.LoadAchievements()).Select(static record => (record.AchievementId, record.Progress, record.Unlocked)).Order();
    }

    [Fact]
    public void AHiddenRecordStaysHiddenAndEachStepIsNewToThePlatform()
    {
        var database = GameServiceDatabase.Instance;
        _game.Finish(database.InitDatabase());
        Advance();
        _game.Finish(database.GetDatabase().Update(AchievementItem.Table, new Dictionary<string, object?> { ["hid"] = true, ["syn"] = (int)AchievementSyncState.Synced }));
        Advance();
        var record = Assert.Single(_game.Finish(database.LoadAchievements()));
        Assert.Equal((2, true, AchievementSyncState.LocalOnly), (record.Progress, record.Hidden, record.SyncState));

        void Advance() => _game.Finish(database.Change([new AchievementStep(Ten, 1)], static (progress, count) => progress + count));
    }

    [Fact]
    public void WhoeverIsSignedInStaysSoWhenTheAccountChanges()
    {
        var package = new GameServicePackage([Ten], new GooglePlayGamesService());
        var root = new PelkoRoot([package], 0);
        _game.Finish(package.InitializeAsync());
        _game.Finish(GameServiceDatabase.Instance.SignIn("p1"));
        Assert.Equal("p1:Ten 3", Achieve(3));
        _game.Finish(root.DispatchSwitchSession("a", "b"));
        Assert.Equal("p1:Ten 2", Achieve(2));
        _game.Finish(root.DispatchSwitchSession("b", "a"));
        Assert.Equal("p1:Ten 4", Achieve(1));
        Assert.Equal("p1:Ten 10", Achieve(int.MaxValue));
        _game.Finish(root.DispatchClearAccountData());
        Assert.Equal("p1:Ten 1", Achieve(1));

        string Achieve(int steps)
        {
            _game.Finish(package.Service.Advance(new AchievementStep(Ten, steps)));
            var record = Assert.Single(_game.Finish(package.LoadAchievements()));
            return $"{record.Key} {record.Progress}";
        }
    }

    [Fact]
    public void ServicesStartWithoutTheOnesThatFailAndEachProviderAnswersForItself()
    {
        var alone = new GameServicePackage([Ten]);
        Assert.False(alone.IsGameServiceReady);
        var late = new TimeoutException("late");
        var package = new GameServicePackage([Ten], new Service("broken", null), new Service("a", late), new Service("a", new NotSupportedException()), new Service("b", late));
        _game.Finish(package.InitializeAsync());
        Assert.True(alone.IsGameServiceReady);
        var result = _game.Finish(package.Service.Advance(new AchievementStep(Ten, 10)));
        Assert.Equal(
            ["a NotSupported 0", "b Failed 0", "local Success 1"],
            result.Providers.Select(static answer => $"{answer.Key} {answer.Value.Status} {answer.Value.Completed.Count}").Order());
        Assert.True(result.IsSuccess);
        Assert.Equal("late", result.Providers["b"].Description);
        Assert.False(_game.Finish(package.Service.Reveal(Ten)));
    }

    [Fact]
    public void ThePlatformGetsOnlyWhatItKnowsAndLacks()
    {
        var unlisted = Ten with { Id = "Unlisted", Bindings = [new ServiceBinding(GPAchievementProvider.ProviderId, "other", "")] };
        var package = new GameServicePackage([Ten, unlisted], new GooglePlayGamesService());
        _platform.Steps["remote"] = 8;
        _game.Finish(package.InitializeAsync());
        GooglePlayGamesAuthAgent.Instance.EnsureAuthenticatedAsync();
        _game.Until(_platform.FinishLoad);
        _game.Until(() => package.IsGameServiceReady);

        Assert.Equal((AchievementIncrementStatus.Success, 9), Advance(Ten, -3));
        Assert.Equal((AchievementIncrementStatus.Success, 10), Advance(Ten, int.MaxValue));
        Assert.Equal((AchievementIncrementStatus.Success, 10), Advance(Ten, 1));
        Assert.Equal((AchievementIncrementStatus.Failed, 10), Advance(unlisted, 1));
        Assert.Equal((AchievementIncrementStatus.Failed, 10), Advance(Ten with { Bindings = [new ServiceBinding("else", "remote", "")] }, 1));

        (AchievementIncrementStatus, int) Advance(Achievement achievement, int steps)
        {
            var result = _game.Finish(package.Service.Advance(new AchievementStep(achievement, steps))).Providers[GPAchievementProvider.ProviderId];
            Assert.True(result.Status == AchievementIncrementStatus.Success || result.Description.Contains(achievement.Id));
            Assert.Equal(result.Status == AchievementIncrementStatus.Success && _platform.Steps["remote"] == 10, result.Completed.Count == 1);
            return (result.Status, _platform.Steps["remote"]);
        }
    }

    [Fact]
    public void AnAchievementThatNobodyCouldKeepIsNotMade()
    {
        Assert.Throws<ArgumentException>(static () => new Achievement("", "", default, 1, 0, "", "", new ServiceBinding("a", "1", "")));
        Assert.Throws<ArgumentException>(static () => new Achievement("a", "", default, 1, 0, "", ""));
        Assert.Throws<ArgumentException>(static () => new ServiceBinding("", "remote", ""));
        Assert.Throws<ArgumentException>(static () => new ServiceBinding("local", "", ""));
        var achievement = new Achievement("a", "", default, 0, -5, "", "", new ServiceBinding("a", "1", """{"points":7}"""), new ServiceBinding("b", "1", """{"points":"many"}"""));
        Assert.Equal((1, 7, 0, 0), (achievement.Target, achievement.GetPoints("a"), achievement.GetPoints("b"), achievement.GetPoints("c")));
    }

    [Fact]
    public void AStoredCredentialNamesThePlayerAndKeepsTheCode()
    {
        var credential = new GamesCredential("p1", "Somebody") { IssuedSource = CredentialIssuedSource.Bind };
        GooglePlayGamesAuthAgent.Instance.EnsureAuthenticatedAsync();
        _game.Finish(credential.RefreshAsync());
        Assert.Equal("secret", credential.AuthCode);
        Assert.Equal(
            """
            {
              "playerId": "p1",
              "playerName": "Somebody",
              "authCode": null,
              "AuthCode": "",
              "issuedSource": 2
            }
            """, credential.ToJson());
        var restored = GamesCredential.FromJson(credential.ToJson())!;
        Assert.Equal(("Somebody", CredentialIssuedSource.Bind, credential.AuthBody), (restored.PlayerName, restored.IssuedSource, restored.AuthBody));
        Assert.Null(GamesCredential.FromJson("{}"));
    }

    /// <summary>A silent sign-in is tried again only after a failure of the platform itself, once.</summary>
    [Theory]
    [InlineData(true, 1, SignInStatus.Success)]
    [InlineData(false, 1, SignInStatus.Canceled)]
    [InlineData(true, 2, SignInStatus.InternalError, SignInStatus.Success)]
    [InlineData(false, 2, SignInStatus.InternalError, SignInStatus.InternalError)]
    [InlineData(true, 2, null, SignInStatus.Success)]
    public void SignsInOnceForAllCallers(bool expected, int asked, params SignInStatus?[] answers)
    {
        _platform.SignIns.Clear();
        foreach (var answer in answers)
            _platform.SignIns.Enqueue(answer);
        var agent = GooglePlayGamesAuthAgent.Instance;
        var signIn = agent.EnsureAuthenticatedAsync();
        Assert.Same(signIn, agent.EnsureAuthenticatedAsync());
        _game.Step(61_000);
        Assert.Equal((expected, asked), (_game.Finish(signIn), _platform.Asked));

        _platform.SignIns.Enqueue(SignInStatus.Success);
        Assert.Equal(GooglePlayGamesAuthStatus.Success, _game.Finish(agent.ManualAuthenticateAsync()));
        Assert.Equal("p1", agent.Player?.PlayerId);
    }

    /// <summary>Fails at each advance; without a failure already when it starts.</summary>
    sealed class Service(string id, Exception? failure) : IGameService, IAchievementProvider
    {
        public string Id => id;

        public bool IsReady => true;

        public IAchievementProvider AchievementProvider => this;

        public Task Initialize(IReadOnlyList<Achievement> achievements) => failure is null ? throw new InvalidOperationException("on purpose") : Task.CompletedTask;

        public Task<IReadOnlyList<Achievement>> Advance(IReadOnlyList<AchievementStep> steps) => throw failure!;

        public Task<bool> Reveal(Achievement achievement) => Task.FromResult(true);

        public Task Show() => Task.CompletedTask;
    }
}
