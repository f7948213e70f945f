namespace Engine;

/// <summary>The named layers of drawing order, lowest first.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    static string[] _names = [Default];

    /// <summary>Unknown names count as the lowest layer.</summary>
    public static int IndexOf(string name) => Math.Max(Array.IndexOf(_names, name), 0);

    /// <summary>Sets all layers, lowest first; "Default" is always the first of all.</summary>
    public static void Define(params string[] lowestFirst)
    {
        _names = [Default, .. lowestFirst.Where(name => name != Default)];
        Statics.Register(() => _names = [Default]);
    }
}
