using System.Text;

namespace Engine;

/// <summary>Small values that outlive the program, one file in the player's folder.</summary>
/// <remarks>
/// Reads and writes are in memory, on any thread. <see cref="Save"/> writes a temporary file and then replaces the old one, so
/// that a half-written file is never read. A value read as another type gives the fallback. Where the folder can't be written
/// the values live as long as the program.
/// </remarks>
public static class Preferences
{
    static readonly Static<PreferenceTable> table = new();

    static PreferenceTable Table => table.GetOrMake(static () => new PreferenceTable(Path.Combine(Folders.Current.Persistent, "preferences.json")));

    public static int GetInt(string key, int fallback = 0) => Table.Get(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Table.Get(key, fallback);

    public static string GetString(string key, string fallback = "") => Table.Get(key, fallback);

    public static void Set(string key, int value) => Table.Set(key, value);

    public static void Set(string key, float value) => Table.Set(key, value);

    public static void Set(string key, string value) => Table.Set(key, value);

    public static bool Has(string key) => Table.Has(key);

    public static void Delete(string key) => Table.Delete(key);

    /// <summary>Puts all changes on the disk before it returns; nothing to do when nothing changed. A game that ends saves by itself.</summary>
    public static void Save() => Table.Save();
}

/// <summary>The values behind the preferences and their file.</summary>
sealed class PreferenceTable : IDisposable
{
    sealed record Values(Dictionary<string, int> Ints, Dictionary<string, float> Floats, Dictionary<string, string> Texts);

    readonly Lock gate = new(), writing = new();
    readonly Dictionary<string, object> values = [];
    readonly string file;
    bool changed, complained;

    public PreferenceTable(string file)
    {
        this.file = file;
        if (SafeFile.Read(file, static bytes => Json.Read<Values>(Encoding.UTF8.GetString(bytes), "Preferences")) is not { } saved)
            return;
        Take(saved.Ints);
        Take(saved.Floats);
        Take(saved.Texts);
    }

    public T Get<T>(string key, T fallback)
    {
        lock (gate)
            return values.TryGetValue(key, out var value) && value is T wanted ? wanted : fallback;
    }

    public void Set(string key, object value)
    {
        lock (gate)
        {
            changed |= !values.TryGetValue(key, out var former) || !former.Equals(value);
            values[key] = value;
        }
    }

    public bool Has(string key)
    {
        lock (gate)
            return values.ContainsKey(key);
    }

    public void Delete(string key)
    {
        lock (gate)
            changed |= values.Remove(key);
    }

    public void Save()
    {
        lock (writing)
        {
            byte[] bytes;
            lock (gate)
            {
                if (!changed)
                    return;
                bytes = Encoding.UTF8.GetBytes(Json.Write(new Values(All<int>(), All<float>(), All<string>())));
                changed = false;
            }
            Write(bytes);
        }
    }

    public void Dispose() => Save();

    /// <summary>Values can be read and set while the disk is busy.</summary>
    void Write(byte[] bytes)
    {
        try
        {
            SafeFile.Write(file, bytes);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            lock (gate)
                changed = true;
            if (!complained)
                EngineLog.Warning($"Settings can't be kept, the game goes on without: {fault.Message}");
            complained = true;
        }
    }

    void Take<T>(Dictionary<string, T>? saved) where T : notnull
    {
        foreach (var (key, value) in saved ?? [])
            values[key] = value;
    }

    Dictionary<string, T> All<T>() =>
        values.Where(static pair => pair.Value is T).ToDictionary(static pair => pair.Key, static pair => (T)pair.Value);
}
