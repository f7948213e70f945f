namespace Engine;

/// <summary>Small values that outlive the program, one file in the player's folder.</summary>
/// <remarks>
/// Reads and writes are in memory, on any thread. <see cref="Save"/> writes a temporary file and then replaces the old one, so
/// that a half-written file is never read. A value read as another type gives the fallback. Where the folder can't be written
/// the values live as long as the program.
/// </remarks>
public static class Preferences
{
    static readonly Static<PreferenceTable> _table = new();

    static PreferenceTable Table => _table.GetOrMake(static () => new PreferenceTable(Path.Combine(Folders.Current.Persistent, "preferences.json")));

    public static int GetInt(string key, int fallback = 0) => Table.Get(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Table.Get(key, fallback);

    public static string GetString(string key, string fallback = "") => Table.Get(key, fallback);

    public static void Set(string key, int value) => Table.Set(key, value);

    public static void Set(string key, float value) => Table.Set(key, value);

    public static void Set(string key, string value) => Table.Set(key, value);

    public static bool Has(string key) => Table.Has(key);

    public static void Delete(string key) => Table.Delete(key);

    /// <summary>Puts all changes on the disk before it returns; nothing to do when nothing changed. A game that ends saves by itself.</summary>
    public static void Save() => _table.Value?.Save();
}
