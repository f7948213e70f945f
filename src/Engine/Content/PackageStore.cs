using System.Collections.Concurrent;

namespace Engine;

/// <summary>The open packages of one game.</summary>
sealed class PackageStore(string folder) : IDisposable
{
    readonly ConcurrentDictionary<string, Task<Package>> _packages = new();
    readonly Lazy<PackageList> _list = new(() => PackageList.Read(folder), LazyThreadSafetyMode.PublicationOnly);
    readonly Lazy<Package> _resources = new(() => OpenResources(folder), LazyThreadSafetyMode.PublicationOnly);

    public Unscramble? Unscramble { get; set; }

    public PackageMode Mode { get; set; } = PackedVersion.LieIn(folder) ? PackageMode.Packed : PackageMode.Loose;

    public Package Resources => _resources.Value;

    public Package? TryGet(string name) => _packages.TryGetValue(name, out var opening) && opening.IsCompletedSuccessfully ? opening.Result : null;

    public Task<Package> Open(string name) => Open(name, Read);

    /// <inheritdoc cref="Packages.OpenRemote"/>
    public Task<Package> OpenRemote(string name, string cache, Func<string, string[]> addresses) =>
        Open(name, name => new RemotePackage(name, cache, ShippedFolder(name), Unscramble, addresses).Package);

    async Task<Package> Open(string name, Func<string, Package> read)
    {
        var opening = _packages.GetOrAdd(name, static (name, read) => Task.Run(() => read(name)), read);
        try
        {
            var package = await opening;
            Localization.Renew();
            return package;
        }
        catch
        {
            _packages.TryRemove(KeyValuePair.Create(name, opening));
            throw;
        }
    }

    public void Close(string name)
    {
        TryGet(name)?.Close();
        _packages.TryRemove(name, out _);
    }

    public object Find(Type type, string address)
    {
        if (Locate(address) is var (package, entry))
            return package.Load(entry, type);
        var all = OpenPackages.Append(Resources).SelectMany(static package => package.Entries);
        throw new AssetException($"there is no asset '{address}'{NearMatch.Hint(address, all.Select(ShortAddress))}");
    }

    /// <summary>The asset at a full or short address in any open package, else the resource there.</summary>
    public (Package Package, AssetEntry Entry)? Locate(string address)
    {
        foreach (var package in OpenPackages)
        {
            if ((package.Find(address) ?? package.Find(_list.Value.Complete(address))) is { } entry)
                return (package, entry);
        }
        return Resources.Find(address) is { } resource ? (Resources, resource) : null;
    }

    public Task LoadAhead(Type type, string folder)
    {
        var start = _list.Value.Complete(folder) + "/";
        Package[] open = [.. OpenPackages];
        // It takes long, and what somebody waits for needs the pool.
        return Task.Factory.StartNew(() =>
        {
            foreach (var package in open)
            {
                foreach (var entry in package.Entries.Where(entry => entry.Address.StartsWith(start, StringComparison.Ordinal)))
                    package.TryLoad(entry, type);
            }
        }, default, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    public void Dispose()
    {
        foreach (var name in _packages.Keys)
            Close(name);
    }

    IEnumerable<Package> OpenPackages => _packages.Keys.Order().Select(TryGet).OfType<Package>();

    string ShortAddress(AssetEntry entry)
    {
        var prefix = _packages.IsEmpty ? "" : _list.Value.Complete("");
        return entry.Address.StartsWith(prefix, StringComparison.Ordinal) ? entry.Address[prefix.Length..] : entry.Address;
    }

    Package Read(string name)
    {
        if (!_list.Value.Packages.Contains(name))
            throw new AssetException($"There is no package '{name}'{NearMatch.Hint(name, _list.Value.Packages)}");
        if (Mode == PackageMode.Packed)
            return new Package(name, OpenPacked(name));
        var files = new LooseFiles(folder);
        return new Package(name, new PackageContent(files, _list.Value.Sort(name, files.Paths)));
    }

    PackageContent OpenPacked(string name)
    {
        var shipped = ShippedFolder(name);
        try
        {
            return PackedVersion.Read(shipped, name).Open(name, Unscramble, shipped);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            throw new AssetException($"Package '{name}' can't be read from {shipped}: {fault.Message}", fault);
        }
    }

    string ShippedFolder(string package) => Path.Combine(folder, PackedVersion.Shipped, package);

    static Package OpenResources(string folder)
    {
        const string Name = PackageList.Resources;
        var rules = new PackageList { folders = [new PackageFolder { folder = Name, package = Name }] };
        var files = new LooseFiles(folder, Name);
        var entries = rules.Sort(Name, files.Paths).Values
            .Select(static entry => entry with { Address = PackageList.WithoutExtension(entry.Path)[(Name.Length + 1)..] });
        return new Package(Name, new PackageContent(files, entries.ToDictionary(static entry => entry.Address)));
    }
}
