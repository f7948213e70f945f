using Engine;

namespace TQ;

/// <summary>The folder with what was downloaded for each package, one folder a package.</summary>
public static class PackageCache
{
    static string Root => Path.Combine(Folders.Current.Persistent, "PackageCache");

    /// <exception cref="ArgumentException">The name would lead elsewhere.</exception>
    public static string GetFolder(string packageName) => packageName is "" or "." or ".." || packageName.AsSpan().ContainsAny("/\\:")
        ? throw new ArgumentException($"'{packageName}' can't name a folder")
        : Path.Combine(Root, packageName);

    /// <returns>False, with the reason in the log, when something could not be deleted.</returns>
    public static bool Clear(string packageName) => Delete(name => name == packageName);

    public static bool ClearAll(string prefix)
    {
        LogKit.I($"Package cache: {Root}");
        return Delete(name => name.StartsWith(prefix, StringComparison.Ordinal));
    }

    /// <summary>Looks names up among the folders that are there, so that none can lead elsewhere.</summary>
    static bool Delete(Predicate<string> isMeant)
    {
        try
        {
            foreach (string folder in Directory.Exists(Root) ? Directory.GetDirectories(Root) : [])
            {
                string name = Path.GetFileName(folder);
                if (!isMeant(name))
                    continue;
                LogKit.I($"Delete: {name}");
                Directory.Delete(folder, recursive: true);
            }
            return true;
        }
        catch (Exception failure)
        {
            LogKit.E(failure.Message);
            return false;
        }
    }
}
