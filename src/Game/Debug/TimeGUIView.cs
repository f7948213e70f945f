using Engine;

namespace QXGame;

/// <summary>Lines about the running game, for whoever wants to watch them.</summary>
public static class TimeGUIView
{
    static readonly Static<OrderedDictionary<string, Func<string>>> _lines = new();

    static OrderedDictionary<string, Func<string>> Lines => _lines.GetOrMake(static () => []);

    /// <summary>Adds a line, or replaces the one with this key.</summary>
    public static void Register(string key, Func<string> provider) => Lines[key] = provider;

    public static void Unregister(string key) => Lines.Remove(key);
}
