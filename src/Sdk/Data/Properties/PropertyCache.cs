using System.Diagnostics.CodeAnalysis;

namespace Pelko;

/// <summary>Keeps property texts in memory. Safe for several threads.</summary>
public interface IPropertyCache
{
    int Count { get; }

    bool TryGet(PropertyKey key, [MaybeNullWhen(false)] out string text);

    void Set(PropertyKey key, string text);

    bool Remove(PropertyKey key);

    void AddAll(IReadOnlyDictionary<PropertyKey, string> texts);

    void Clear();

    /// <summary>The kept text, or the loaded one, which is then kept.</summary>
    async Task<string?> GetOrLoad(PropertyKey key, Func<PropertyKey, Task<string?>> loader)
    {
        if (TryGet(key, out string? kept))
            return kept;
        string? loaded = await loader(key).ConfigureAwait(false);
        if (TryGet(key, out string? written))
            return written;
        if (loaded is not null)
            Set(key, loaded);
        return loaded;
    }

    Dictionary<PropertyKey, string> Snapshot();
}

/// <summary>Keeps every text it is given.</summary>
public sealed class FullPropertyCache : IPropertyCache
{
    readonly Dictionary<PropertyKey, string> _texts = [];
    readonly ReaderWriterLockSlim _lock = new();

    public int Count => Read(() => _texts.Count);

    public bool TryGet(PropertyKey key, [MaybeNullWhen(false)] out string text)
    {
        _lock.EnterReadLock();
        try
        {
            return _texts.TryGetValue(key, out text);
        }
        finally
        {
            _lock.ExitReadLock();
        }
    }

    public void Set(PropertyKey key, string text) => Change(() => _texts[key] = text);

    public bool Remove(PropertyKey key) => Change(() => _texts.Remove(key));

    public void AddAll(IReadOnlyDictionary<PropertyKey, string> texts) => Change(() =>
    {
        foreach (var (key, text) in texts)
            _texts[key] = text;
        return texts.Count;
    });

    public void Clear() => Change(() =>
    {
        _texts.Clear();
        return 0;
    });

    public Dictionary<PropertyKey, string> Snapshot() => Read(() => new Dictionary<PropertyKey, string>(_texts));

    /// <summary>Removes what still has the given text, so that a value changed meanwhile stays.</summary>
    /// <returns>How many went.</returns>
    public int RemoveAllMatching(IReadOnlyDictionary<PropertyKey, string> texts) => Change(() =>
        texts.Count(given => _texts.TryGetValue(given.Key, out string? text) && text == given.Value && _texts.Remove(given.Key)));

    T Read<T>(Func<T> read)
    {
        _lock.EnterReadLock();
        try
        {
            return read();
        }
        finally
        {
            _lock.ExitReadLock();
        }
    }

    T Change<T>(Func<T> change)
    {
        _lock.EnterWriteLock();
        try
        {
            return change();
        }
        finally
        {
            _lock.ExitWriteLock();
        }
    }
}

/// <summary>Keeps a bounded number of texts and forgets the ones not used for longest.</summary>
public sealed class LruPropertyCache(int capacity) : IPropertyCache
{
    readonly LruCache<PropertyKey, string> _texts = new(capacity);

    public int Count => _texts.Count;

    public bool TryGet(PropertyKey key, [MaybeNullWhen(false)] out string text) => _texts.TryGet(key, out text);

    public void Set(PropertyKey key, string text) => _texts.Set(key, text);

    public bool Remove(PropertyKey key) => _texts.Remove(key);

    public void AddAll(IReadOnlyDictionary<PropertyKey, string> texts)
    {
        foreach (var (key, text) in texts)
            _texts.Set(key, text);
    }

    public void Clear() => _texts.Clear();

    public Dictionary<PropertyKey, string> Snapshot() => new(_texts.Snapshot());
}
