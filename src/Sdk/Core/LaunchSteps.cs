using Engine;

namespace Pelko;

/// <summary>A service's part in the start-up, under the name that the log shows.</summary>
public sealed record LaunchStep(string Name, Func<Task> Run);

/// <summary>
/// What the SDK starts, in this order. A service joins with a line in <see cref="Awaited"/> for what must be there before the game
/// begins, and with one in <see cref="Started"/> for all that may take its time. One that fails or hangs is named in the log and
/// keeps nobody waiting for long.
/// </summary>
public sealed class LaunchSteps
{
    static readonly Static<LaunchSteps> _current = new();

    /// <summary>Those of the running game. They can be changed until the SDK starts.</summary>
    public static LaunchSteps Current => _current.GetOrMake(static () => new LaunchSteps());

    /// <summary>One after the other; the game waits for them.</summary>
    public List<LaunchStep> Awaited { get; } =
    [
        new("AdsManager.Prepare", static () => Task.CompletedTask),
        new("AccountManager.Prepare", static () => Task.CompletedTask),
    ];

    /// <summary>Begun one after the other on the main thread, once all that is awaited is there.</summary>
    public List<LaunchStep> Started { get; } =
    [
        new("InitializeAccount", static () => Task.CompletedTask),
        new("InitializeAds", static () => Task.CompletedTask),
        new("ConsentManager.Prepare", ConsentManager.Initialize),
    ];
}
