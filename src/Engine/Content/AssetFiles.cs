using System.IO.Compression;

namespace Engine;

/// <summary>The bytes behind a package: loose files or a packed one.</summary>
abstract class AssetFiles : IDisposable
{
    /// <summary>Below the assets folder, with '/'.</summary>
    public abstract IEnumerable<string> Paths { get; }

    /// <summary>May be called from any thread.</summary>
    public abstract byte[] Read(string path);

    public virtual void Dispose()
    {
    }
}

sealed class LooseFiles(string assetsFolder, string below = "") : AssetFiles
{
    public override IEnumerable<string> Paths
    {
        get
        {
            var folder = Path.Combine(assetsFolder, below);
            if (!Directory.Exists(folder))
                return [];
            return Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(assetsFolder, file).Replace('\\', '/'))
                .Where(static path => !Path.GetFileName(path.AsSpan()).StartsWith('.'));
        }
    }

    public override byte[] Read(string path) => File.ReadAllBytes(Path.Combine(assetsFolder, path));
}

/// <summary>A packed file is a ZIP archive, scrambled as a whole.</summary>
sealed class PackedFiles(byte[] archive) : AssetFiles
{
    public const string Extension = ".pack";

    readonly ZipArchive zip = new(new MemoryStream(archive), ZipArchiveMode.Read);

    public static bool LieIn(string folder) => Directory.Exists(folder) && Directory.EnumerateFiles(folder, "*" + Extension).Any();

    public override IEnumerable<string> Paths => zip.Entries.Select(static entry => entry.FullName);

    public override byte[] Read(string path)
    {
        lock (zip)
        {
            var entry = zip.GetEntry(path) ?? throw new FileNotFoundException(path);
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    public override void Dispose() => zip.Dispose();
}
