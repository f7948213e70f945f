namespace Engine;

/// <summary>One folder of assets in "packages.json". The deepest folder that holds a file rules it.</summary>
public sealed class PackageFolder
{
    /// <summary>Below the assets folder, such as "QXGame/Bundles".</summary>
    public string folder = null!;
    public string package = null!;

    /// <summary>Whether files are addressed by their bare name instead of their path.</summary>
    public bool byName;
    public List<string> tags = [];
}

/// <summary>Which file belongs to which package, and under which address: what "packages.json" says.</summary>
[Settings]
public sealed class PackageList
{
    public const string FileName = "packages.json";

    /// <summary>The folder that can be read without any package.</summary>
    internal const string Resources = "Resources";

    /// <summary>What asset addresses begin with when they are paths.</summary>
    const string Root = "Assets/";

    /// <summary>The folder that templates and settings may leave out.</summary>
    public string baseFolder = "";
    public List<PackageFolder> folders = [];

    /// <exception cref="AssetException">There is no such file, or it is faulty.</exception>
    public static PackageList Read(string assetsFolder)
    {
        var file = Path.Combine(assetsFolder, FileName);
        try
        {
            return (PackageList)Json.ReadSettings(File.ReadAllText(file), typeof(PackageList), file);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            throw new AssetException($"{file}: {fault.Message}", fault);
        }
    }

    public IEnumerable<string> Packages => folders.Select(static folder => folder.package).Distinct();

    /// <summary>The full form of an address that leaves out the base folder.</summary>
    internal string Complete(string address) => $"{Root}{baseFolder}/{address}";

    /// <summary>Those of the files that belong to a package, in the order of their paths.</summary>
    /// <param name="paths">Below the assets folder, with '/'.</param>
    /// <exception cref="AssetException">Two files have one address.</exception>
    internal Dictionary<string, AssetEntry> Sort(string package, IEnumerable<string> paths)
    {
        Dictionary<string, AssetEntry> entries = [];
        foreach (var path in paths.Order(StringComparer.Ordinal))
        {
            if (FindFolder(path) is not { } folder || folder.package != package)
                continue;
            var entry = new AssetEntry(path, AddressOf(path, folder.byName), folder.tags);
            if (!entries.TryAdd(entry.Address, entry))
                throw new AssetException($"Two assets of package '{package}' have the address '{entry.Address}': {entries[entry.Address].Path} and {path}");
        }
        return entries;
    }

    internal static string AddressOf(string path, bool byName) =>
        byName ? Path.GetFileNameWithoutExtension(path) : Root + WithoutExtension(path);

    /// <summary>A dot in a folder's name begins no extension.</summary>
    internal static string WithoutExtension(string path)
    {
        int dot = path.LastIndexOf('.');
        return dot > path.LastIndexOf('/') + 1 ? path[..dot] : path;
    }

    internal PackageFolder? FindFolder(string path) =>
        folders.Where(folder => path.StartsWith(folder.folder + "/", StringComparison.Ordinal)).MaxBy(static folder => folder.folder.Length);
}
