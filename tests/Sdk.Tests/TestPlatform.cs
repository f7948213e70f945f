namespace Pelko.Tests;

/// <summary>A games platform that answers as the test wants.</summary>
sealed class TestPlatform : PlayGamesPlatform
{
    Action? _load;

    /// <summary>What each further sign-in brings; null never answers.</summary>
    public Queue<SignInStatus?> SignIns { get; } = new([SignInStatus.Success]);

    public int Asked { get; private set; }

    public Dictionary<string, int> Steps { get; } = [];

    public override void Authenticate(Action<SignInStatus> callback)
    {
        Asked++;
        if (SignIns.Dequeue() is { } status)
            callback(status);
    }

    public override void ManuallyAuthenticate(Action<SignInStatus> callback) => Authenticate(callback);

    public override string GetUserId() => "p1";

    public override string GetUserDisplayName() => "Somebody";

    public override void RequestServerSideAccess(bool forceRefreshToken, Action<string> callback) => callback("secret");

    /// <summary>Answers only in <see cref="FinishLoad"/>.</summary>
    public override void LoadAchievements(Action<IReadOnlyList<PlayGamesAchievement>?> callback)
    {
        var known = Steps.Select(static entry => new PlayGamesAchievement(entry.Key, entry.Value >= 10, entry.Value, 10)).ToList();
        _load = () => callback(known);
    }

    public bool FinishLoad()
    {
        _load?.Invoke();
        return _load is not null;
    }

    public override void IncrementAchievement(string id, int steps, Action<bool> callback)
    {
        Steps[id] = (int)Math.Min((long)Steps[id] + steps, 10);
        callback(true);
    }
}
