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
        var package = new GameServicePackage([Ten]);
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

        void Achieve(int steps)
        {
            if (steps > 0)
                Assert.True(_game.Finish(package.Service.Advance(new AchievementStep(Ten, steps))));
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
    public void WhoeverIsSignedInStaysSoWhenTheAccountChanges()
    {
        var package = new GameServicePackage([Ten]);
        var root = new PelkoRoot([package], 0);
        _game.Finish(package.InitializeAsync());
        _game.Finish(GameServiceDatabase.Instance.SignIn("p1"));
        Assert.Equal("p1:Ten 3", Achieve(3));
        _game.Finish(root.DispatchSwitchSession("a", "b"));
        Assert.Equal("p1:Ten 2", Achieve(2));
        _game.Finish(root.DispatchSwitchSession("b", "a"));
        Assert.Equal("p1:Ten 4", Achieve(1));
        _game.Finish(root.DispatchClearAccountData());
        Assert.Equal("p1:Ten 1", Achieve(1));

        string Achieve(int steps)
        {
            _game.Finish(package.Service.Advance(new AchievementStep(Ten, steps)));
            var record = Assert.Single(_game.Finish(package.LoadAchievements()));
            return $"{record.Key} {record.Progress}";
        }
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
        Assert.Equal(SignInStatus.Success, _game.Finish(agent.ManualAuthenticateAsync()));
        Assert.Equal("p1", agent.Player?.PlayerId);
    }
}
