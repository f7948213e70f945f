using Engine;

namespace TQ;

/// <summary>The folder with what was downloaded for each package, one folder a package.</summary>
static class PackageCache
{
    static string Root => Path.Combine(Folders.Current.Persistent, "PackageCache");

    public static void Clear(string packageName) => Try(() => Delete(Path.Combine(Root, packageName)));

    public static bool ClearAll(string prefix)
    {
        LogKit.I($"Package cache: {Root}");
        return Try(() =>
        {
            foreach (string folder in Directory.Exists(Root) ? Directory.GetDirectories(Root) : [])
            {
                if (Path.GetFileName(folder).StartsWith(prefix, StringComparison.Ordinal))
                    Delete(folder);
            }
        });
    }

    static void Delete(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        LogKit.I($"Delete: {Path.GetFileName(folder)}");
        Directory.Delete(folder, recursive: true);
    }

    static bool Try(Action delete)
    {
        try
        {
            delete();
            return true;
        }
        catch (Exception failure)
        {
            LogKit.E(failure.Message);
            return false;
        }
    }
}
