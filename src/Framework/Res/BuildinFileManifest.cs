using Engine;

namespace TQ;

/// <summary>Lists the package files that ship with the program; written when the program is built.</summary>
public sealed class BuildinFileManifest
{
    public List<Element> BuildinFiles = [];

    public BuildinFileManifest()
    {
    }

    public BuildinFileManifest(IEnumerable<PackedFile> files) =>
        BuildinFiles = [.. files.Select(static file => new Element { PackageName = file.content.package, FileName = file.name, FileCRC32 = GetCRC(file) })];

    /// <summary>The first eight digits of the file's hash, which do for telling files apart.</summary>
    public static string GetCRC(PackedFile file) => file.name[..8];

    public sealed class Element
    {
        public string PackageName = null!;

        /// <summary>Unique within its package.</summary>
        public string FileName = null!;
        public string FileCRC32 = null!;
    }
}
