namespace Pelko;

/// <summary>Stands in where nothing can be written: the game runs, and its values end with it.</summary>
public sealed class MemoryPropertyStorage : IPropertyStorage
{
    readonly FullPropertyCache _texts = new();

    public Task<bool> SetProperty(PropertyKey key, string text)
    {
        _texts.Set(key, text);
        return Task.FromResult(true);
    }

    public Task<string?> GetProperty(PropertyKey key) => Task.FromResult(_texts.TryGet(key, out string? text) ? text : null);

    public Task<string> GetOrCreateProperty(PropertyKey key, string ifAbsent)
    {
        if (!_texts.TryGet(key, out string? text))
            _texts.Set(key, text = ifAbsent);
        return Task.FromResult(text);
    }

    public Task<Dictionary<PropertyKey, string>> GetProperties(IEnumerable<PropertyKey> keys) => Select(keys.ToHashSet().Contains);

    public Task<bool> SetProperties(IReadOnlyDictionary<PropertyKey, string> texts)
    {
        _texts.AddAll(texts);
        return Task.FromResult(true);
    }

    public Task<Dictionary<PropertyKey, string>> GetPropertiesByTag(string tag) => Select(key => key.Tag == tag);

    public Task<Dictionary<PropertyKey, string>> GetPropertiesByUsage(PropertyUsage usage) => Select(key => key.Usage == usage);

    public Task<bool> RemoveProperty(PropertyKey key) => Task.FromResult(_texts.Remove(key));

    public Task<IReadOnlyCollection<PropertyKey>> RemoveAllWithTag(string tag)
    {
        var removed = _texts.Snapshot().Keys.Where(key => key.Tag == tag).ToList();
        removed.ForEach(key => _texts.Remove(key));
        return Task.FromResult<IReadOnlyCollection<PropertyKey>>(removed);
    }

    public Task<Dictionary<PropertyKey, string>> LoadAllProperties() => Task.FromResult(_texts.Snapshot());

    public Task<bool> ClearProperties()
    {
        _texts.Clear();
        return Task.FromResult(true);
    }

    Task<Dictionary<PropertyKey, string>> Select(Func<PropertyKey, bool> wanted) =>
        Task.FromResult(_texts.Snapshot().Where(entry => wanted(entry.Key)).ToDictionary());
}
