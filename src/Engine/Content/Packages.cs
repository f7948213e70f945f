namespace Engine;

/// <summary>Which form the assets have: as authored, or packed for shipping.</summary>
public enum PackageMode
{
    Loose,
    Packed,
}

/// <summary>One asset as a package lists it.</summary>
/// <param name="Path">Below the assets folder, with its extension.</param>
/// <param name="Address">What the game asks for: the path without extension, or the bare name.</param>
public sealed record AssetEntry(string Path, string Address, IReadOnlyList<string> Tags);

/// <summary>Turns the bytes of an asset into the object that the game uses. Registered once for each type.</summary>
public interface IAssetReader
{
    Type Type { get; }

    object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry);
}

/// <summary>Undoes what the packer did to a packed file, on any thread.</summary>
public delegate byte[] Unscramble(byte[] packed);

/// <summary>A named set of assets. Loaded objects are shared and live until the package forgets them.</summary>
public sealed class Package
{
    internal Package(string name) => Name = name;

    public string Name { get; }

    public bool IsReady { get; internal set; }

    public IReadOnlyList<AssetEntry> Entries => throw new NotImplementedException();

    /// <summary>Extensions in the address are ignored.</summary>
    public bool Holds(string address) => throw new NotImplementedException();

    public IReadOnlyList<AssetEntry> WithTag(string tag) => throw new NotImplementedException();

    /// <exception cref="AssetException">Nothing has this address, or it can't be read as a <typeparamref name="T"/>.</exception>
    public T Load<T>(string address) where T : class => throw new NotImplementedException();

    /// <summary>Reads on a worker thread and comes back to the main one. Fails like <see cref="Load{T}"/>.</summary>
    public Task<T> LoadAsync<T>(string address) where T : class => throw new NotImplementedException();

    /// <summary>The asset's own bytes.</summary>
    public byte[] LoadBytes(string address) => throw new NotImplementedException();

    /// <summary>Drops the shared object; the next load reads it anew.</summary>
    public void Forget(string address) => throw new NotImplementedException();
}

/// <summary>All packages of the game, as "Assets/packages.json" draws them up.</summary>
public static class Packages
{
    /// <summary>Built into the program and readable before and without any package: an asset of "Resources" by bare name.</summary>
    public static T LoadResource<T>(string name) where T : class => throw new NotImplementedException();

    /// <summary>How packed files are unscrambled; set before the first package opens.</summary>
    public static Unscramble? Unscramble { get; set; }

    public static PackageMode Mode { get; set; }

    public static Package? TryGet(string name) => throw new NotImplementedException();

    /// <summary>Opens a package, or gives the one that is open already.</summary>
    /// <exception cref="AssetException">The package is missing or broken.</exception>
    public static Task<Package> Open(string name) => throw new NotImplementedException();

    public static void Close(string name) => throw new NotImplementedException();

    /// <summary>Makes assets of a further type readable.</summary>
    public static void Register(IAssetReader reader) => throw new NotImplementedException();
}

/// <summary>An asset that can't be had. The message names the file, the line where there is one, and what was expected.</summary>
public sealed class AssetException(string message, Exception? cause = null) : Exception(message, cause);
