namespace Pelko;

/// <summary>Says what there is to achieve.</summary>
public interface IGameServiceConfigStore
{
    /// <summary>All that can be achieved, in the order in which it is shown.</summary>
    IReadOnlyList<Achievement> Achievements { get; }

    /// <summary>Brings them up to date before the game services start. Where it fails, the former ones hold.</summary>
    Task Fetch();
}

/// <summary>What the program itself brings.</summary>
public sealed class GameServiceConfigStore(IReadOnlyList<Achievement> achievements) : IGameServiceConfigStore
{
    public IReadOnlyList<Achievement> Achievements => achievements;

    public Task Fetch() => Task.CompletedTask;
}
