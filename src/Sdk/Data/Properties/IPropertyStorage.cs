namespace Pelko;

/// <summary>Where properties outlive the program.</summary>
public interface IPropertyStorage
{
    Task<bool> SetProperty(PropertyKey key, string text);

    Task<string?> GetProperty(PropertyKey key);

    /// <summary>The stored text, or <paramref name="ifAbsent"/>, which is then stored.</summary>
    Task<string> GetOrCreateProperty(PropertyKey key, string ifAbsent);

    /// <summary>Only the keys that are stored.</summary>
    Task<Dictionary<PropertyKey, string>> GetProperties(IEnumerable<PropertyKey> keys);

    /// <summary>All or none.</summary>
    Task<bool> SetProperties(IReadOnlyDictionary<PropertyKey, string> texts);

    Task<Dictionary<PropertyKey, string>> GetPropertiesByTag(string tag);

    Task<Dictionary<PropertyKey, string>> GetPropertiesByUsage(PropertyUsage usage);

    Task<bool> RemoveProperty(PropertyKey key);

    /// <returns>The removed keys.</returns>
    Task<IReadOnlyCollection<PropertyKey>> RemoveAllWithTag(string tag);

    Task<Dictionary<PropertyKey, string>> LoadAllProperties();

    Task<bool> ClearProperties();
}
