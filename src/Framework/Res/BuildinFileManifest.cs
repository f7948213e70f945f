namespace TQ;

/// <summary>Lists the package files that ship with the program; written when the program is built.</summary>
public sealed class BuildinFileManifest
{
    public List<Element> BuildinFiles = [];

    public sealed class Element
    {
        public string PackageName = null!;

        /// <summary>Unique within its package.</summary>
        public string FileName = null!;
        public string FileCRC32 = null!;
    }
}
