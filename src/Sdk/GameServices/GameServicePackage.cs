namespace Pelko;

/// <summary>The game's door to achievements: what there is to achieve, and where it is kept.</summary>
public sealed class GameServicePackage : PelkoPackage
{
    readonly LocalAchievementProvider _local = new();
    readonly GPAchievementProvider _platform = new();
    readonly GooglePlayGamesService _service;

    public GameServicePackage(IReadOnlyList<Achievement> achievements) : base("game_service")
    {
        Achievements = achievements;
        Service = new AchievementService(_platform, _local);
        _service = new GooglePlayGamesService(_local, _platform, achievements);
    }

    /// <summary>All that can be achieved, in the order in which it is shown.</summary>
    public IReadOnlyList<Achievement> Achievements { get; }

    public AchievementService Service { get; }

    /// <summary>Whether the games platform keeps achievements too. It never does without a sign-in.</summary>
    public bool IsGameServiceReady => _platform.IsReady;

    /// <summary>How far the player has come. What is not begun is left out.</summary>
    public Task<IReadOnlyList<AchievementItem>> LoadAchievements() => _local.LoadAchievements();

    public override async Task InitializeAsync()
    {
        await _local.Open();
        _service.Initialize();
    }

    public override Task ClearAccountData() => GameServiceDatabase.Instance.Reset();

    public override Task SwitchSession(string oldToken, string newToken) => GameServiceDatabase.Instance.SwitchSession(oldToken, newToken);
}
