namespace Engine;

/// <summary>Which form the assets have: as authored, or packed for shipping.</summary>
public enum PackageMode
{
    Loose,
    Packed,
}

/// <summary>One asset as a package lists it.</summary>
/// <param name="Path">Below the assets folder, with its extension.</param>
/// <param name="Address">What the game asks for: "Assets/" and the path without extension, or the bare name. Of a resource, the path below "Resources".</param>
public sealed record AssetEntry(string Path, string Address, IReadOnlyList<string> Tags);

/// <summary>Turns the bytes of an asset into the object that the game uses. Registered once for each type.</summary>
public interface IAssetReader
{
    Type Type { get; }

    /// <summary>May be called on any thread. What it throws is reported with the file's name.</summary>
    object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry);
}

/// <summary>Undoes what the packer did to a packed file, on any thread.</summary>
public delegate byte[] Unscramble(byte[] packed);

/// <summary>All packages of the game, as "Assets/packages.json" draws them up.</summary>
public static class Packages
{
    static readonly Static<PackageStore> _store = new();

    static PackageStore Store => _store.GetOrMake(static () => new PackageStore(Folders.Current.Assets));

    /// <summary>How packed files are unscrambled; set before the first package opens.</summary>
    public static Unscramble? Unscramble
    {
        get => Store.Unscramble;
        set => Store.Unscramble = value;
    }

    /// <summary>Packed when the assets folder holds packed files, unless the program says otherwise.</summary>
    public static PackageMode Mode
    {
        get => Store.Mode;
        set => Store.Mode = value;
    }

    /// <summary>Built into the program and readable before and without any package: an asset by its path below "Resources", such as "Boot".</summary>
    /// <exception cref="AssetException">There is no such resource, or it can't be read as a <typeparamref name="T"/>.</exception>
    public static T LoadResource<T>(string address) where T : class => Store.Resources.Load<T>(address);

    /// <summary>An open package, or null.</summary>
    public static Package? TryGet(string name) => Store.TryGet(name);

    /// <summary>Opens a package, or gives the one that is open already.</summary>
    /// <exception cref="AssetException">The package is missing or broken.</exception>
    public static Task<Package> Open(string name) => Store.Open(name);

    /// <summary>Opens a package that <see cref="Package.Remote"/> then brings up to date: as it came last, else as it was shipped, else empty.</summary>
    /// <param name="cache">A folder for what comes, which is the package's alone.</param>
    /// <param name="addresses">Where a file of the package is to be had, the best place first.</param>
    public static Task<Package> OpenRemote(string name, string cache, Func<string, string[]> addresses) => Store.OpenRemote(name, cache, addresses);

    /// <summary>Closes a package; what was loaded from it stays usable.</summary>
    public static void Close(string name) => Store.Close(name);

    /// <summary>
    /// Reads everything below a folder of the open packages on a worker thread, so that later loads hold up no frame. What is
    /// faulty is reported when it is asked for.
    /// </summary>
    /// <param name="folder">Such as "UI"; the base folder is left out.</param>
    public static Task LoadAhead<T>(string folder) where T : class => Store.LoadAhead(typeof(T), folder);

    /// <summary>Makes assets of a further type readable.</summary>
    public static void Register(IAssetReader reader) => AssetReaders.Register(reader);

    /// <summary>What templates and settings refer to: an asset of any open package, the base folder left out or not, or a resource.</summary>
    /// <exception cref="AssetException">Nothing has this address, or it can't be read as that type.</exception>
    public static object Find(Type type, string address) => Store.Find(type, address);

    /// <summary>What a place in a file refers to; null for no address. Drawings are found as <see cref="Sprite.Find"/> says.</summary>
    internal static object? Find(Type type, string address, string place)
    {
        if (address.Length == 0)
            return null;
        return type == typeof(Sprite) ? Sprite.Find(address, place) : Find(type, address);
    }

    /// <summary>Whether <see cref="Find(Type, string)"/> would find an asset there.</summary>
    public static bool Has(string address) => Store.Locate(address) is not null;

    /// <inheritdoc cref="Find(Type, string)"/>
    public static T Find<T>(string address) where T : class => (T)Store.Find(typeof(T), address);
}
