namespace Pelko;

/// <summary>The lasting side of the properties. Writes take effect in call order; their result says whether they were saved.</summary>
public interface IPropertyDelegate
{
    Task<bool> SetDouble(PropertyKey key, double value);

    Task<bool> SetInt(PropertyKey key, int value);

    Task<bool> SetLong(PropertyKey key, long value);

    Task<bool> SetBool(PropertyKey key, bool value);

    Task<bool> SetString(PropertyKey key, string value);

    /// <summary>The default also for a text that is no such value, like all these.</summary>
    Task<double?> GetDoubleOrNull(PropertyKey key, double? defaultValue = null);

    Task<int?> GetIntOrNull(PropertyKey key, int? defaultValue = null);

    Task<bool?> GetBoolOrNull(PropertyKey key, bool? defaultValue = null);

    Task<string?> GetStringOrNull(PropertyKey key, string? defaultValue = null);

    Task<double> GetDouble(PropertyKey key, double defaultValue);

    Task<int> GetInt(PropertyKey key, int defaultValue);

    Task<bool> GetBool(PropertyKey key, bool defaultValue);

    Task<string> GetString(PropertyKey key, string defaultValue);

    Task<bool> Remove(PropertyKey key);

    Task<bool> RemoveAllWithTag(string tag);

    Task<PropertyBundle> LoadValuesByTag(string tag);

    Task<PropertyBundle> LoadValuesByUsage(PropertyUsage usage);

    Task<PropertyBundle> LoadAllProperties();

    /// <summary>Written together or not at all.</summary>
    Task<bool> SetProperties(PropertyBundle bundle);
}
