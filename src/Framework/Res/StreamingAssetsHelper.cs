using Engine;

namespace TQ;

/// <summary>Knows which package files ship with the program, from the built-in resource "BuildinFileManifest".</summary>
public static class StreamingAssetsHelper
{
    static readonly Static<Dictionary<(string Package, string File), string>> _packages = new();

    /// <summary>Whether this very file ships with the program. Without the resource none does.</summary>
    /// <param name="fileCRC">Compared letter by letter.</param>
    public static bool FileExists(string packageName, string fileName, string fileCRC) =>
        _packages.GetOrMake(Read).TryGetValue((packageName, fileName), out string? known)
        && (!BuildinQueryServices.CompareFileCRC || known == fileCRC);

    static Dictionary<(string, string), string> Read()
    {
        try
        {
            return Packages.LoadResource<BuildinFileManifest>("BuildinFileManifest").BuildinFiles
                .ToDictionary(file => (file.PackageName, file.FileName), file => file.FileCRC32);
        }
        catch (AssetException missing)
        {
            LogKit.I(missing.Message);
            return [];
        }
    }
}

/// <summary>Answers the package manager whether a file need not be downloaded because it ships with the program.</summary>
public sealed class BuildinQueryServices
{
    public static bool CompareFileCRC { get; set; } = true;

    public bool Query(string packageName, string fileName, string fileCRC) => StreamingAssetsHelper.FileExists(packageName, fileName, fileCRC);
}
