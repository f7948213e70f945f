using System.Text;

namespace Engine;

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
