using Engine;

namespace TQ;

/// <summary>
/// Loads assets by address on behalf of an owner, named by a tag, and drops them when the last owner lets go. Where no package
/// is named, or one that is not open, the default package is meant. Main thread only.
/// </summary>
public sealed class ResKit
{
    readonly record struct Asset(Package Package, string Address);

    readonly Dictionary<string, HashSet<Asset>> _assetCache = [];
    readonly Dictionary<Asset, int> _owners = [];
    readonly List<string> _opened = [];
    readonly Dictionary<string, RemoteServices> _remoteServices = [];
    readonly List<Node> _scenes = [];
    Package? _defaultPackage;

    /// <summary>Opens a package for trying things out.</summary>
    /// <returns>What to await; it fails when the package is missing or broken. Null when the package exists already.</returns>
    public Task<Package>? InitSimulatePackage(string packageName) => Open(packageName);

    /// <summary>Opens a package that ships with the program.</summary>
    /// <inheritdoc cref="InitSimulatePackage"/>
    public Task<Package>? InitOfflinePackage(string packageName) => Open(packageName);

    /// <summary>Opens a package that the content network keeps up to date, as it came last or was shipped; it may be empty at first.</summary>
    /// <inheritdoc cref="InitSimulatePackage"/>
    public Task<Package>? InitHostPackage(string packageName, string generation)
    {
        if (TryGetPackage(packageName) is not null)
            return null;
        if (GetRemoteServices(packageName) is not { } services)
        {
            var setting = GameSettingData.Setting ?? throw new AssetException("The built-in settings can't be read");
            _remoteServices[packageName] = services = new RemoteServices(setting.GetCdnUrl(), setting.GetCdnUrlFallback(), generation, packageName);
        }
        _opened.Add(packageName);
        return Packages.OpenRemote(packageName, PackageCache.GetFolder(packageName), services.GetURLs);
    }

    /// <summary>Deletes what came for the open packages, since the game can't begin with it. See <see cref="RemotePackage.Refuse"/>.</summary>
    /// <returns>Whether the next start has something else.</returns>
    public bool RefuseUpdates() => _opened.Count(name => TryGetPackage(name)?.Remote?.Refuse() == true) > 0;

    /// <summary>Says where the content network keeps a package that was opened for it; null for others.</summary>
    public RemoteServices? GetRemoteServices(string packageName) => _remoteServices.GetValueOrDefault(packageName);

    public void SetDefaultPackage(Package? package) => _defaultPackage = package;

    /// <returns>The package, or null with an error in the log.</returns>
    public Package? GetPackage(string packageName)
    {
        var package = TryGetPackage(packageName);
        if (package is null)
            LogKit.E($"不存在资源包 {packageName}");
        return package;
    }

    public Package? TryGetPackage(string? packageName) => string.IsNullOrEmpty(packageName) ? null : Packages.TryGet(packageName);

    /// <param name="deleteCache">Also deletes what was downloaded for the package.</param>
    public void DestroyPackage(string packageName, bool deleteCache = false)
    {
        if (deleteCache && TryGetPackage(packageName) is not null)
            PackageCache.Clear(packageName);
        _opened.Remove(packageName);
        _remoteServices.Remove(packageName);
        Packages.Close(packageName);
    }

    /// <summary>Deletes what was downloaded for all packages whose names begin like this; for the empty text, everything.</summary>
    /// <returns>False, with the reason in the log, when something could not be deleted.</returns>
    public bool ClearAllCache(string prefix) => PackageCache.ClearAll(prefix);

    /// <returns>The asset, or null with the reason in the log.</returns>
    public T? LoadAsset<T>(string address, string tag, string? packageName = null) where T : class =>
        Load(address, tag, packageName, package => package.Load<T>(address));

    /// <summary>Like <see cref="LoadAsset{T}"/>, without holding up the frame.</summary>
    /// <exception cref="InvalidOperationException">There is no package at all.</exception>
    public Task<T?> LoadAssetAsync<T>(string address, string tag, string? packageName = null) where T : class =>
        LoadAsync(address, tag, packageName, package => package.LoadAsync<T>(address));

    /// <returns>The file's bytes, or null with the reason in the log.</returns>
    public byte[]? LoadRawData(string address, string tag, string? packageName = null) =>
        Load(address, tag, packageName, package => package.LoadBytes(address));

    /// <inheritdoc cref="LoadRawData"/>
    public string? LoadRawText(string address, string tag, string? packageName = null) => ToText(LoadRawData(address, tag, packageName));

    /// <inheritdoc cref="LoadAssetAsync"/>
    public Task<byte[]?> LoadRawDataAsync(string address, string tag, string? packageName = null) =>
        LoadAsync(address, tag, packageName, package => Task.Run(() => package.LoadBytes(address)));

    /// <inheritdoc cref="LoadAssetAsync"/>
    public async Task<string?> LoadRawTextAsync(string address, string tag, string? packageName = null) =>
        ToText(await LoadRawDataAsync(address, tag, packageName));

    /// <summary>Adds a scene, which is a template, as a node of its own.</summary>
    /// <param name="additive">Without it the scenes that were loaded before go; what the boot brought always stays.</param>
    /// <param name="suspendLoad">It begins only once the caller makes the node active.</param>
    /// <exception cref="AssetException">There is no such template.</exception>
    /// <exception cref="InvalidOperationException">There is no package at all.</exception>
    public async Task<Node> LoadSceneAsync(string address, bool additive = false, bool suspendLoad = false, string? packageName = null)
    {
        var package = Choose(packageName) ?? throw new InvalidOperationException($"No package to load '{address}' from");
        var template = await package.LoadAsync<Template>(address);
        if (!additive)
        {
            foreach (var former in _scenes.Where(static scene => scene.IsAlive()))
            {
                foreach (var kept in former.GetAll<IOutlivesScenes>().Where(static kept => kept.Outlives))
                    ((Component)kept).Node.SetParent(null, keepWorld: true);
                former.Destroy();
            }
            _scenes.Clear();
        }
        var scene = new Node(template.Name) { Active = !suspendLoad };
        template.Instantiate(scene);
        _scenes.Add(scene);
        return scene;
    }

    /// <summary>Lets go of everything that was loaded with this tag. Harmless when repeated.</summary>
    public void ReleaseAsset(string tag)
    {
        if (!_assetCache.Remove(tag, out var assets))
            return;
        foreach (var asset in assets)
        {
            if (--_owners[asset] > 0)
                continue;
            _owners.Remove(asset);
            asset.Package.Forget(asset.Address);
        }
    }

    /// <summary>Forgets all owners and closes the packages.</summary>
    public void Destroy()
    {
        _assetCache.Clear();
        _owners.Clear();
        _defaultPackage = null;
        foreach (string name in _opened)
            Packages.Close(name);
        _opened.Clear();
        _remoteServices.Clear();
    }

    Task<Package>? Open(string packageName)
    {
        if (TryGetPackage(packageName) is not null)
            return null;
        _opened.Add(packageName);
        return Packages.Open(packageName);
    }

    T? Load<T>(string address, string tag, string? packageName, Func<Package, T> load) where T : class
    {
        if (Choose(packageName) is not { } package)
            return null;
        try
        {
            var loaded = load(package);
            Own(tag, new Asset(package, address));
            return loaded;
        }
        catch (AssetException failure)
        {
            LogKit.E(failure.Message);
            return null;
        }
    }

    async Task<T?> LoadAsync<T>(string address, string tag, string? packageName, Func<Package, Task<T>> load) where T : class
    {
        var package = Choose(packageName) ?? throw new InvalidOperationException($"No package to load '{address}' from");
        var asset = new Asset(package, address);
        Own(tag, asset);
        try
        {
            return await load(package);
        }
        catch (AssetException failure)
        {
            LogKit.E(failure.Message);
            return null;
        }
        finally
        {
            // The last owner may have let go meanwhile.
            if (!_owners.ContainsKey(asset))
                package.Forget(address);
        }
    }

    Package? Choose(string? packageName)
    {
        var package = TryGetPackage(packageName) ?? _defaultPackage;
        if (package is null)
            LogKit.E("需要设置默认ResourcePackage，或者传入ResourcePackage");
        return package;
    }

    void Own(string tag, Asset asset)
    {
        if (!_assetCache.TryGetValue(tag, out var assets))
            _assetCache[tag] = assets = [];
        if (assets.Add(asset))
            _owners[asset] = _owners.GetValueOrDefault(asset) + 1;
    }

    static string? ToText(byte[]? bytes) => bytes is null ? null : new StreamReader(new MemoryStream(bytes)).ReadToEnd();
}
