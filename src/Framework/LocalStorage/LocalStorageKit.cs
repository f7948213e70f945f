using Engine;

namespace TQ;

/// <summary>
/// Small typed values that outlive the program, apart for each player id. What was set is on the disk within a second, at a
/// pause and at the end. Main thread only.
/// </summary>
public sealed partial class LocalStorageKit
{
    const string STORAGE_ALL_KEYS_KEY = "STORAGE_ALL_KEYS_KEY";
    const string STORAGE_VERSION_KEY = "STORAGE_VERSION_KEY";
    const double SaveDelay = 0.5;

    readonly Dictionary<string, TypeEnum> _key2Type;
    string _playerID = "";
    bool _willSave;

    public LocalStorageKit()
    {
        string index = Preferences.GetString(STORAGE_ALL_KEYS_KEY);
        _key2Type = index == "" ? [] : Utility.Json.Deserialize<Dictionary<string, TypeEnum>>(index) ?? [];
    }

    /// <summary>How a value is kept; the numbers stand in the stored index of keys.</summary>
    public enum TypeEnum
    {
        Int,
        Float,
        String,

        /// <summary>An int of 1 or 0.</summary>
        Bool,
    }

    public bool IsCloudStorage { get; set; } = true;

    /// <summary>From now on values are read and written under this player.</summary>
    public void SetPlayerID(string id)
    {
        if (string.IsNullOrEmpty(id))
            LogKit.E("id 为空");
        else
            _playerID = id;
    }

    public bool HasKey(string key) => !string.IsNullOrEmpty(key) && Preferences.Has(AppendID(key));

    public void SetData(string key, int value)
    {
        if (AddKey(key, TypeEnum.Int))
            Preferences.Set(AppendID(key), value);
    }

    public void SetData(string key, float value)
    {
        if (AddKey(key, TypeEnum.Float))
            Preferences.Set(AppendID(key), value);
    }

    public void SetData(string key, string value)
    {
        if (AddKey(key, TypeEnum.String))
            Preferences.Set(AppendID(key), value);
    }

    public void SetData(string key, bool value)
    {
        if (AddKey(key, TypeEnum.Bool))
            Preferences.Set(AppendID(key), value ? 1 : 0);
    }

    /// <returns>The value, or the default when there is none or it is of another type.</returns>
    public int GetData(string key, int defaultValue) => Check(key) ? Preferences.GetInt(AppendID(key), defaultValue) : defaultValue;

    /// <inheritdoc cref="GetData(string, int)"/>
    public float GetData(string key, float defaultValue) => Check(key) ? Preferences.GetFloat(AppendID(key), defaultValue) : defaultValue;

    /// <inheritdoc cref="GetData(string, int)"/>
    public string GetData(string key, string defaultValue) => Check(key) ? Preferences.GetString(AppendID(key), defaultValue) : defaultValue;

    /// <inheritdoc cref="GetData(string, int)"/>
    public bool GetData(string key, bool defaultValue) => GetData(key, defaultValue ? 1 : 0) == 1;

    public void DeleteKey(string key)
    {
        if (!Check(key))
            return;
        Preferences.Delete(AppendID(key));
        if (_key2Type.Remove(key))
            WriteIndex();
        SaveSoon();
    }

    /// <summary>Puts everything on the disk before it returns.</summary>
    public void Save() => Preferences.Save();

    public int GetStorageVersion() => GetData(STORAGE_VERSION_KEY, 0);

    public string GetDeviceId() => Device.Id;

    public void OnApplicationPause(bool paused)
    {
        if (paused)
            Save();
    }

    public void Destroy() => Save();

    bool AddKey(string key, TypeEnum type)
    {
        if (!Check(key))
            return false;
        if (!_key2Type.TryGetValue(key, out var known) || known != type)
        {
            _key2Type[key] = type;
            WriteIndex();
        }
        SaveSoon();
        return true;
    }

    void WriteIndex() => Preferences.Set(STORAGE_ALL_KEYS_KEY, Utility.Json.Serialize(_key2Type));

    void SaveSoon()
    {
        if (_willSave)
            return;
        _willSave = true;
        SaveLater().Forget();
    }

    async Task SaveLater()
    {
        await RealClock.Wait(SaveDelay);
        _willSave = false;
        await Task.Run(Preferences.Save);
    }

    string AppendID(string key) => $"{_playerID}_{key}";

    static bool Check(string key)
    {
        if (!string.IsNullOrEmpty(key))
            return true;
        LogKit.E("key 为空");
        return false;
    }
}
