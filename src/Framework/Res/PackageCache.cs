using Engine;

namespace TQ;

/// <summary>The folder with what was downloaded for each package, one folder a package.</summary>
static class PackageCache
{
    static string Root => Path.Combine(Folders.Current.Persistent, "PackageCache");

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
