using System.IO.Compression;
using System.Security.Cryptography;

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

/// <summary>A packed file is a ZIP archive behind its own SHA-256, scrambled as a whole.</summary>
sealed class PackedFiles : AssetFiles
{
    public const string Extension = ".pack";

    readonly ZipArchive _zip;

    /// <exception cref="InvalidDataException">The file is not as it was packed.</exception>
    public PackedFiles(byte[] file)
    {
        int start = SHA256.HashSizeInBytes;
        if (file.Length < start || !SHA256.HashData(file.AsSpan(start)).AsSpan().SequenceEqual(file.AsSpan(0, start)))
            throw new InvalidDataException("the file is damaged");
        _zip = new ZipArchive(new MemoryStream(file, start, file.Length - start), ZipArchiveMode.Read);
        Paths = [.. _zip.Entries.Select(static entry => entry.FullName)];
    }

    public override IEnumerable<string> Paths { get; }

    public static byte[] Seal(byte[] archive) => [.. SHA256.HashData(archive), .. archive];

    public static bool LieIn(string folder) => Directory.Exists(folder) && Directory.EnumerateFiles(folder, "*" + Extension).Any();

    public override byte[] Read(string path)
    {
        lock (_zip)
        {
            var entry = _zip.GetEntry(path) ?? throw new FileNotFoundException(path);
            using var stream = entry.Open();
            var bytes = new MemoryStream();
            stream.CopyTo(bytes);
            return bytes.ToArray();
        }
    }

    public override void Dispose() => _zip.Dispose();
}
