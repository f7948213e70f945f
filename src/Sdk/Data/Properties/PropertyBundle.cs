using System.Collections;

namespace Pelko;

/// <summary>Several stored values together, to be written or handed on at once.</summary>
public sealed class PropertyBundle(IDictionary<PropertyKey, string>? data = null) : IEnumerable<KeyValuePair<PropertyKey, string>>
{
    /// <summary>An empty bundle; a new one each time, since a bundle can be changed.</summary>
    public static PropertyBundle Empty => new();

    public Dictionary<PropertyKey, string> Data { get; } = data is null ? [] : new(data);

    public bool IsEmpty => Data.Count == 0;

    public bool IsNotEmpty => Data.Count > 0;

    public void SetInt(PropertyKey key, int value) => Data[key] = PropertyText.From(value);

    public void SetLong(PropertyKey key, long value) => Data[key] = PropertyText.From(value);

    public void SetDouble(PropertyKey key, double value) => Data[key] = PropertyText.From(value);

    public void SetBool(PropertyKey key, bool value) => Data[key] = PropertyText.From(value);

    public void SetString(PropertyKey key, string value) => Data[key] = value;

    /// <summary>Null for a missing or unreadable value, like all these.</summary>
    public int? GetInt(PropertyKey key) => PropertyText.ToInt(GetString(key));

    public long? GetLong(PropertyKey key) => PropertyText.ToLong(GetString(key));

    public double? GetDouble(PropertyKey key) => PropertyText.ToDouble(GetString(key));

    public bool? GetBool(PropertyKey key) => PropertyText.ToBool(GetString(key));

    public string? GetString(PropertyKey key) => Data.GetValueOrDefault(key);

    public bool ContainsName(string name) => Data.Keys.Any(key => key.Name == name);

    /// <summary>Keeps only the values whose keys the map has too.</summary>
    public void Intersection(IReadOnlyDictionary<PropertyKey, string> map)
    {
        foreach (var key in Data.Keys.Where(key => !map.ContainsKey(key)).ToList())
            Data.Remove(key);
    }

    public void ForEach(Action<PropertyKey, string> action)
    {
        foreach (var (key, text) in Data)
            action(key, text);
    }

    public void Clear() => Data.Clear();

    public IEnumerator<KeyValuePair<PropertyKey, string>> GetEnumerator() => Data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
