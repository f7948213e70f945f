using System.Collections.Concurrent;

namespace Engine;

/// <summary>A named set of assets. Loaded objects are shared and live until the package forgets them.</summary>
/// <remarks>May be used from any thread. What an asset refers to is loaded with it.</remarks>
public sealed class Package
{
    /// <summary>What this thread reads at the moment, the outermost file first.</summary>
    [ThreadStatic]
    static List<(Package Package, string File)>? _loading;

    [ThreadStatic]
    static bool _loadsAhead;

    PackageContent _content;

    internal Package(string name, PackageContent content) => (Name, _content) = (name, content);

    /// <summary>The file that this thread reads at the moment, for messages.</summary>
    internal static string Reading => _loading is [.., var last] ? last.File : "JSON";

    /// <summary>
    /// Whether what this thread reads is to make do without assets that can't be had. What is loaded ahead has to be whole, since
    /// its faults wait until somebody asks; and in a game that ends, everything is missing.
    /// </summary>
    internal static bool MakesDo => !_loadsAhead && (_loading is not [.., var last] || last.Package.IsReady);

    public string Name { get; }

    /// <summary>False once the package was closed.</summary>
    public bool IsReady { get; private set; } = true;

    /// <summary>All assets, ordered by path.</summary>
    public IReadOnlyList<AssetEntry> Entries => _content.All;

    /// <summary>Brings the package up to date, when it was opened for that.</summary>
    public RemotePackage? Remote { get; internal set; }

    /// <summary>Extensions in the address are ignored.</summary>
    public bool Holds(string address) => Find(address) is not null;

    public IReadOnlyList<AssetEntry> WithTag(string tag) => [.. Entries.Where(entry => entry.Tags.Contains(tag))];

    /// <exception cref="AssetException">Nothing has this address, or it can't be read as a <typeparamref name="T"/>.</exception>
    public T Load<T>(string address) where T : class => (T)Load(Get(address), typeof(T));

    /// <summary>Reads on a worker thread and comes back to the main one; at once when it is loaded already. Fails like <see cref="Load{T}"/>.</summary>
    public async Task<T> LoadAsync<T>(string address) where T : class
    {
        var entry = Get(address);
        return _content.Loaded.TryGetValue((entry.Address, typeof(T)), out var asset) ? (T)asset : (T)await Task.Run(() => Load(entry, typeof(T)));
    }

    /// <summary>The asset's own bytes.</summary>
    /// <exception cref="AssetException">Nothing has this address, or its file can't be read.</exception>
    public byte[] LoadBytes(string address) => ReadBytes(Get(address));

    /// <summary>Drops the shared object; the next load reads it anew.</summary>
    public void Forget(string address)
    {
        if (Find(address) is not { } entry)
            return;
        var loaded = _content.Loaded;
        foreach (var key in loaded.Keys)
        {
            if (key.Address == entry.Address)
                loaded.TryRemove(key, out _);
        }
    }

    internal AssetEntry? Find(string address) =>
        _content.Entries.GetValueOrDefault(address) ?? _content.Entries.GetValueOrDefault(PackageList.WithoutExtension(address));

    internal object Load(AssetEntry entry, Type type)
    {
        var loaded = _content.Loaded;
        if (loaded.TryGetValue((entry.Address, type), out var known))
            return known;
        var reader = AssetReaders.Find(type) ?? throw new AssetException($"{entry.Path}: nothing is registered that reads a {type.Name}");
        var asset = Read(entry, reader);
        if (!type.IsInstanceOfType(asset))
            throw new AssetException($"{entry.Path} is a {asset.GetType().Name} and not a {type.Name}");
        return loaded.GetOrAdd((entry.Address, type), asset);
    }

    /// <summary>Loads an asset that nobody has asked for yet; its faults wait until somebody does.</summary>
    internal void TryLoad(AssetEntry entry, Type type)
    {
        _loadsAhead = true;
        try
        {
            Load(entry, type);
        }
        catch (AssetException)
        {
        }
        finally
        {
            _loadsAhead = false;
        }
    }

    /// <summary>Has other assets from now on. What was loaded stays usable.</summary>
    internal void Renew(PackageContent content) => _content = content;

    internal void Close()
    {
        IsReady = false;
        _content.Loaded.Clear();
    }

    object Read(AssetEntry entry, IAssetReader reader)
    {
        var key = $"{reader.Type.Name} {entry.Path}";
        var outer = _loading ??= [];
        if (outer.Exists(reading => reading.File == key))
            throw new AssetException($"{entry.Path} needs itself: {string.Join(" > ", outer.Select(static reading => reading.File))}");
        outer.Add((this, key));
        try
        {
            return reader.Read(ReadBytes(entry), entry);
        }
        catch (Exception fault) when (fault is not AssetException)
        {
            throw new AssetException($"{entry.Path}: {fault.Message}", fault);
        }
        finally
        {
            outer.RemoveAt(outer.Count - 1);
        }
    }

    byte[] ReadBytes(AssetEntry entry)
    {
        if (!IsReady)
            throw new AssetException($"{entry.Path}: package '{Name}' is closed");
        try
        {
            return _content.Files.Read(entry.Path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            throw new AssetException($"{entry.Path}: {fault.Message}", fault);
        }
    }

    AssetEntry Get(string address) =>
        Find(address) ?? throw new AssetException($"Package '{Name}' has no asset '{address}'{NearMatch.Hint(address, _content.Entries.Keys)}");
}

/// <summary>What a package holds. An update replaces it as a whole, so that nothing old is kept for the new.</summary>
sealed record PackageContent(AssetFiles Files, Dictionary<string, AssetEntry> Entries)
{
    public static PackageContent Empty => new(new PackedFiles([]), []);

    public IReadOnlyList<AssetEntry> All { get; } = [.. Entries.Values];

    public ConcurrentDictionary<(string Address, Type Type), object> Loaded { get; } = new();
}
