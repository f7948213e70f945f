using Engine;

namespace TQ;

public static class ResourcePackageExtension
{
    /// <summary>Whether a package that the content network keeps up to date was shipped as a whole, or has come as a whole.</summary>
    /// <param name="version">Which it must be at; null for any.</param>
    public static bool IsAllCache(this Package package, string? version)
    {
        if (package.Remote is not { } remote)
            return Refuse("IsAllCache只能在Host模式使用");
        if (remote.Version == "")
            return Refuse($"不存在资源包 {package.Name}");
        if (version is not null && version != remote.Version)
            return Refuse("版本号不同");
        if (remote.Files.All(remote.IsCached))
            return true;
        LogKit.I("持久化目录未全部缓存");
        if (remote.Files.All(file => new BuildinQueryServices().Query(package.Name, file.name, BuildinFileManifest.GetCRC(file))))
            return true;
        LogKit.I("streaming未全部缓存");
        return false;
    }

    static bool Refuse(string reason)
    {
        LogKit.E(reason);
        return false;
    }
}
