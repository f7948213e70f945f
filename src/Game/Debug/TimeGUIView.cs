using Engine;
using TQ;

namespace QXGame;

/// <summary>Lines about the running game, for whoever wants to watch them.</summary>
public sealed class TimeGUIView : OverlayView<TimeGUIView>
{
    /// <summary>Seconds from one look at the game to the next.</summary>
    const double UpdatePeriod = 0.1;

    static readonly Static<OrderedDictionary<string, Func<string>>> _lines = new();

    double _next;

    static OrderedDictionary<string, Func<string>> Lines => _lines.GetOrMake(static () => []);

    /// <summary>Adds a line, or replaces the one with this key.</summary>
    public static void Register(string key, Func<string> provider) => Lines[key] = provider;

    public static void Unregister(string key) => Lines.Remove(key);

    protected override void OnUpdate()
    {
        if (RealClock.Now < _next)
            return;
        _next = RealClock.Now + UpdatePeriod;
        Text.Value = string.Join('\n', Lines.Select(static line => Read(line.Key, line.Value)));
    }

    /// <summary>A line that can't be had says why, and leaves the others alone.</summary>
    static string Read(string key, Func<string> provider)
    {
        try
        {
            return provider();
        }
        catch (Exception failure)
        {
            return $"{key}: {failure.Message}";
        }
    }
}
