using System.IO.Compression;

namespace Engine;

/// <summary>Makes the folder of assets that ships with the program: packed packages, their list, and the resources as they are.</summary>
public static class PackageWriter
{
    /// <summary>Equal assets give equal files, whenever and wherever they are packed.</summary>
    static readonly DateTimeOffset _fixedTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <param name="assetsFolder">The authored assets.</param>
    /// <param name="target">Made when missing; what else lies there stays.</param>
    /// <param name="scramble">What <see cref="Packages.Unscramble"/> undoes.</param>
    /// <exception cref="AssetException">The list is faulty, or two assets of a package have one address.</exception>
    public static void Write(string assetsFolder, string target, Func<byte[], byte[]> scramble)
    {
        var list = PackageList.Read(assetsFolder);
        var files = new LooseFiles(assetsFolder);
        string[] paths = [.. files.Paths];
        foreach (var package in list.Packages)
            Write(Path.Combine(target, package + PackedFiles.Extension), scramble(Pack(files, list.Sort(package, paths).Values)));
        foreach (var path in paths.Where(static path => path.StartsWith(PackageList.Resources + "/", StringComparison.Ordinal)))
            Write(Path.Combine(target, path), files.Read(path));
        Write(Path.Combine(target, PackageList.FileName), files.Read(PackageList.FileName));
    }

    static byte[] Pack(LooseFiles files, IEnumerable<AssetEntry> entries)
    {
        using var packed = new MemoryStream();
        using (var zip = new ZipArchive(packed, ZipArchiveMode.Create, true))
        {
            foreach (var entry in entries)
            {
                var item = zip.CreateEntry(entry.Path, CompressionLevel.Optimal);
                item.LastWriteTime = _fixedTime;
                using var stream = item.Open();
                stream.Write(files.Read(entry.Path));
            }
        }
        return PackedFiles.Seal(packed.ToArray());
    }

    static void Write(string file, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var unfinished = file + ".new";
        File.WriteAllBytes(unfinished, bytes);
        File.Move(unfinished, file, true);
    }
}
