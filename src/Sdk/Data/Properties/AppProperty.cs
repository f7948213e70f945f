using Engine;

namespace Pelko;

/// <summary>The properties as tasks: a cache in front of the storage, and writes that reach it in call order.</summary>
public sealed class AppProperty : IPropertyDelegate
{
    /// <summary>The cache size that keeps everything in memory.</summary>
    public const int InfiniteCacheSize = -1;

    static readonly Static<AppProperty> _current = new();
    static readonly Static<AppProperty> _mocked = new();
    static readonly Static<PropertyBundle> _bootstrapData = new();

    readonly IPropertyStorage _storage;
    readonly PropertyWriter _writer;
    IPropertyCache _cache;
    long _pendingSyncCount;

    public AppProperty(IPropertyStorage storage, IPropertyCache cache)
    {
        _storage = storage;
        _cache = cache;
        _writer = new PropertyWriter(storage)
        {
            Written = changes => Interlocked.Add(ref _pendingSyncCount, changes),
            Refused = () => Refused?.Invoke(),
        };
    }

    /// <summary>Something could not be saved. It is tried again with each later change. Comes from any thread.</summary>
    public event Action? Refused;

    /// <exception cref="InvalidOperationException">The properties have not been initialised.</exception>
    public static AppProperty Instance => _mocked.Value ?? _current.Value ?? throw new InvalidOperationException("AppProperty is not initialized");

    /// <summary>Replaces the instance for all callers; null ends that.</summary>
    public static void SetMock(AppProperty? mock) => _mocked.Value = mock;

    /// <summary>Values to store before the first reading of the storage.</summary>
    public static void SetBootstrapData(PropertyBundle bundle) => _bootstrapData.Value = bundle;

    public static IPropertyCache CreateCache(int size) => size == InfiniteCacheSize ? new FullPropertyCache() : new LruPropertyCache(size);

    /// <summary>Reads everything from the storage and activates <see cref="PelkoProperty"/> with it.</summary>
    /// <returns>All stored properties.</returns>
    public static async Task<PropertyBundle> Initialize(IPropertyStorage storage, int cacheSize)
    {
        Log.I("PelkoProperty initializing with full cache...");
        var properties = new AppProperty(storage, CreateCache(cacheSize));
        if (_bootstrapData.Value is { IsNotEmpty: true } bootstrap && !await properties.SetProperties(bootstrap).ConfigureAwait(false))
            throw new InvalidOperationException("Failed to persist the bootstrap properties.");

        var loaded = await properties.LoadAllProperties().ConfigureAwait(false);
        properties._cache.AddAll(loaded.Data);
        _current.Value = properties;
        var cache = new FullPropertyCache();
        cache.AddAll(loaded.Data);
        await PelkoProperty.Activate(properties, cache, loaded).ConfigureAwait(false);
        return loaded;
    }

    /// <summary>How many changes have been written since the last reset.</summary>
    public long GetPendingSyncCount() => Interlocked.Read(ref _pendingSyncCount);

    public void ResetPendingSyncCount() => Interlocked.Exchange(ref _pendingSyncCount, 0);

    public void IncrementPendingSyncCount() => Interlocked.Increment(ref _pendingSyncCount);

    /// <summary>Starts with an empty cache; values are read from the storage again as they are asked for.</summary>
    public void Reset(int cacheSize) => _cache = CreateCache(cacheSize);

    /// <summary>As <see cref="Reset"/>, after everything written so far has reached the storage.</summary>
    public async Task ResetAsync(int cacheSize)
    {
        await Flush().ConfigureAwait(false);
        Reset(cacheSize);
    }

    /// <summary>Tells that a frame of the game is over: what it has changed reaches the storage together.</summary>
    public void EndFrame() => _writer.EndFrame();

    /// <summary>Completes when everything written so far has reached the storage.</summary>
    /// <returns>False when something could not be saved, even when tried again.</returns>
    public Task<bool> Flush() => _writer.Finish();

    public Task<bool> SetDouble(PropertyKey key, double value) => SetString(key, PropertyText.From(value));

    public Task<bool> SetInt(PropertyKey key, int value) => SetString(key, PropertyText.From(value));

    public Task<bool> SetLong(PropertyKey key, long value) => SetString(key, PropertyText.From(value));

    public Task<bool> SetBool(PropertyKey key, bool value) => SetString(key, PropertyText.From(value));

    public Task<bool> SetString(PropertyKey key, string value)
    {
        _cache.Set(key, value);
        return _writer.Write(key, value);
    }

    public async Task<double?> GetDoubleOrNull(PropertyKey key, double? defaultValue = null) => PropertyText.ToDouble(await Text(key).ConfigureAwait(false)) ?? defaultValue;

    public async Task<int?> GetIntOrNull(PropertyKey key, int? defaultValue = null) => PropertyText.ToInt(await Text(key).ConfigureAwait(false)) ?? defaultValue;

    public async Task<long?> GetLongOrNull(PropertyKey key, long? defaultValue = null) => PropertyText.ToLong(await Text(key).ConfigureAwait(false)) ?? defaultValue;

    public async Task<bool?> GetBoolOrNull(PropertyKey key, bool? defaultValue = null) => PropertyText.ToBool(await Text(key).ConfigureAwait(false)) ?? defaultValue;

    public async Task<string?> GetStringOrNull(PropertyKey key, string? defaultValue = null) => await Text(key).ConfigureAwait(false) ?? defaultValue;

    public async Task<double> GetDouble(PropertyKey key, double defaultValue) => await GetDoubleOrNull(key).ConfigureAwait(false) ?? defaultValue;

    public async Task<int> GetInt(PropertyKey key, int defaultValue) => await GetIntOrNull(key).ConfigureAwait(false) ?? defaultValue;

    public async Task<long> GetLong(PropertyKey key, long defaultValue) => await GetLongOrNull(key).ConfigureAwait(false) ?? defaultValue;

    public async Task<bool> GetBool(PropertyKey key, bool defaultValue) => await GetBoolOrNull(key).ConfigureAwait(false) ?? defaultValue;

    public async Task<string> GetString(PropertyKey key, string defaultValue) => await Text(key).ConfigureAwait(false) ?? defaultValue;

    /// <summary>The stored text, or <paramref name="ifAbsent"/>, which is then stored.</summary>
    public async Task<string> GetOrCreateValue(PropertyKey key, string ifAbsent)
    {
        if (await Text(key).ConfigureAwait(false) is { } text)
            return text;
        await SetString(key, ifAbsent).ConfigureAwait(false);
        return ifAbsent;
    }

    /// <summary>A stored text that is no such value stays, and <paramref name="ifAbsent"/> is answered, like in all these.</summary>
    public async Task<int> GetOrCreateInt(PropertyKey key, int ifAbsent) =>
        PropertyText.ToInt(await GetOrCreateValue(key, PropertyText.From(ifAbsent)).ConfigureAwait(false)) ?? ifAbsent;

    public async Task<long> GetOrCreateLong(PropertyKey key, long ifAbsent) =>
        PropertyText.ToLong(await GetOrCreateValue(key, PropertyText.From(ifAbsent)).ConfigureAwait(false)) ?? ifAbsent;

    public async Task<double> GetOrCreateDouble(PropertyKey key, double ifAbsent) =>
        PropertyText.ToDouble(await GetOrCreateValue(key, PropertyText.From(ifAbsent)).ConfigureAwait(false)) ?? ifAbsent;

    public async Task<bool> GetOrCreateBool(PropertyKey key, bool ifAbsent) =>
        PropertyText.ToBool(await GetOrCreateValue(key, PropertyText.From(ifAbsent)).ConfigureAwait(false)) ?? ifAbsent;

    public Task<string> GetOrCreateString(PropertyKey key, string ifAbsent) => GetOrCreateValue(key, ifAbsent);

    public Task<bool> Remove(PropertyKey key)
    {
        _cache.Remove(key);
        return _writer.Write(key, null);
    }

    public Task<bool> RemoveAllWithTag(string tag)
    {
        foreach (var key in _cache.Snapshot().Keys.Where(key => key.Tag == tag))
            _cache.Remove(key);
        return _writer.RemoveAll(() => _storage.RemoveAllWithTag(tag), key => key.Tag == tag);
    }

    public Task<bool> ClearProperties()
    {
        _cache.Clear();
        return _writer.RemoveAll(_storage.ClearProperties, _ => true);
    }

    public Task<bool> SetProperties(PropertyBundle bundle)
    {
        _cache.AddAll(bundle.Data);
        return _writer.WriteAll(bundle.Data);
    }

    public Task<PropertyBundle> LoadAllProperties() => Load(_storage.LoadAllProperties);

    public Task<PropertyBundle> LoadValuesByTag(string tag) => Load(() => _storage.GetPropertiesByTag(tag));

    public Task<PropertyBundle> LoadValuesByUsage(PropertyUsage usage) => Load(() => _storage.GetPropertiesByUsage(usage));

    Task<string?> Text(PropertyKey key) => _cache.GetOrLoad(key, async missing =>
    {
        await _writer.Finish().ConfigureAwait(false);
        return await _storage.GetProperty(missing).ConfigureAwait(false);
    });

    async Task<PropertyBundle> Load(Func<Task<Dictionary<PropertyKey, string>>> load)
    {
        await _writer.Finish().ConfigureAwait(false);
        return new PropertyBundle(await load().ConfigureAwait(false));
    }
}
