namespace TQ;

/// <summary>Which pipeline makes a package for trying it out unpacked.</summary>
public enum BuildPipeline
{
    Builtin,
    Scriptable,
    RawFile,
}

/// <summary>Where a package's files come from.</summary>
public enum PlayMode
{
    EditorSimulate,

    /// <summary>Shipped with the program.</summary>
    Offline,

    /// <summary>Loaded from the content network.</summary>
    Host,
    Web,
}

/// <summary>The program's packages, addresses and build facts, authored as the built-in resource "GameSetting".</summary>
public sealed class GameSetting
{
    public PlatformSetting platformSetting = new();
    public AppInfo appInfo = new();
    public BuildPipeline buildPipeline;
    public List<BuiltinPackageElement> builtinPackageList = [];
    public string defaultPackageName = "";
    public List<BuiltinInfo> builtinInfo = [];
    public string hostUrl = "";
    public string cdnUrl = "";
    public string cdnUrlFallback = "";
    public string[] AssociateDomains = [];

    /// <summary>The content network's address; a stored one, even an empty one, wins over the authored one.</summary>
    public string GetCdnUrl() => App.LocalStorage.GetData(Define.LocalStorage.STORAGE_CDN, cdnUrl);

    /// <summary>Holds from now on, also in later runs.</summary>
    public void SetCdnUrl(string root)
    {
        cdnUrl = root;
        App.LocalStorage.SetData(Define.LocalStorage.STORAGE_CDN, root);
    }

    /// <inheritdoc cref="GetCdnUrl"/>
    public string GetCdnUrlFallback() => App.LocalStorage.GetData(Define.LocalStorage.STORAGE_CDN_FALLBACK, cdnUrlFallback);

    /// <inheritdoc cref="SetCdnUrl"/>
    public void SetCdnUrlFallback(string root)
    {
        cdnUrlFallback = root;
        App.LocalStorage.SetData(Define.LocalStorage.STORAGE_CDN_FALLBACK, root);
    }

    public bool HasDefaultPlayMode(string packageName) => Find(packageName) is not null;

    /// <returns>The first element of that name, or null. No name means the default package.</returns>
    public BuiltinPackageElement? GetDefaultPackageElement(string? packageName = null)
    {
        string name = string.IsNullOrEmpty(packageName) ? defaultPackageName : packageName;
        var element = Find(name);
        if (element is null)
            LogKit.I($"不存在该包名 :{name}");
        return element;
    }

    /// <summary>Changes the first element of that name, or adds one.</summary>
    public void SetDefaultPackagePlayMode(string packageName, PlayMode playMode, string generation, string builtinVersion)
    {
        var element = Find(packageName);
        if (element is null)
            builtinPackageList.Add(element = new BuiltinPackageElement { packageName = packageName });
        element.playMode = playMode;
        element.generation = generation;
        element.builtinVersion = builtinVersion;
    }

    public void ClearDefaultPlayMode() => builtinPackageList.Clear();

    public string? GetBuiltInInfo(string key) => builtinInfo.Find(info => info.key == key)?.value;

    public void ClearBuiltInInfo() => builtinInfo.Clear();

    BuiltinPackageElement? Find(string packageName) => builtinPackageList.Find(element => element.packageName == packageName);
}

public sealed class BuiltinPackageElement
{
    public string packageName = "";
    public PlayMode playMode;

    /// <summary>Content generation that the program was built with.</summary>
    public string generation = "";

    /// <summary>Version of the package that ships with the program; the packer writes it.</summary>
    public string builtinVersion = "";
}

public sealed class BuiltinInfo
{
    public string key = "";
    public string value = "";
}

public sealed class AppInfo
{
    public string appVersion = "";
    public string appBuildCode = "";
}

/// <summary>What the build tools need. Passwords come to them from the environment and are never authored here.</summary>
public sealed class PlatformSetting
{
    public string package = "com.pelko.xyz";
    public string company = "pelko";
    public string productName = "PelkoGame";

    /// <summary>From the project's folder.</summary>
    public string keyStoreFilePath = "../keystore/pelko.jks";
    public string? keyStorePass;
    public string keyaliasName = "pelko";
    public string? keyaliasPass;
    public string? appleDeveloperTeamID;
}
