/*
 * Gives a package's files by path, from a folder on disk or from ZIP archives held in memory. A
 * caller takes a path from Paths and hands it to Read, which returns the whole file. LooseFiles
 * goes to the disk at each call, while PackedFiles indexes its entries once, in the constructor.
 */
using System.IO.Compression;

namespace Engine;

/// <summary>The bytes behind a package: loose files or packed ones.</summary>
abstract class AssetFiles
{
    /// <summary>Below the assets folder, with '/'.</summary>
    public abstract IEnumerable<string> Paths { get; }

    /// <summary>May be called from any thread.</summary>
    public abstract byte[] Read(string path);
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
            // Paths start at the assets folder even when only a part below is listed, because Read
            // starts there too: below "ui" gives "ui/a.png".
            return Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(assetsFolder, file).Replace('\\', '/'))
                .Where(static path => !Path.GetFileName(path.AsSpan()).StartsWith('.'));
        }
    }

    public override byte[] Read(string path) => File.ReadAllBytes(Path.Combine(assetsFolder, path));
}

/// <summary>ZIP archives that hold different files.</summary>
sealed class PackedFiles : AssetFiles
{
    /// <summary>
    /// Keyed by full name; a name that occurs twice makes the constructor throw.
    /// </summary>
    readonly Dictionary<string, ZipArchiveEntry> _entries;

    /// <exception cref="InvalidDataException">One is no archive.</exception>
    public PackedFiles(IEnumerable<byte[]> archives) =>
        _entries = archives.SelectMany(static archive => new ZipArchive(new MemoryStream(archive)).Entries).ToDictionary(static entry => entry.FullName);

    public override IEnumerable<string> Paths => _entries.Keys;

    public override byte[] Read(string path)
    {
        var entry = _entries.GetValueOrDefault(path) ?? throw new FileNotFoundException(path);
        // Entries of one archive share its stream, so their reads must take turns; other archives
        // aren't held up.
        lock (entry.Archive)
        {
            using var stream = entry.Open();
            var bytes = new MemoryStream();
            stream.CopyTo(bytes);
            return bytes.ToArray();
        }
    }
}
