using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>The game's two packages.</summary>
public static class ResKitUtil
{
    /// <summary>The package with the main line's levels; null, with an error in the log, before it is open.</summary>
    public static Package? GetGamePlayPackage()
    {
        string name = QXGameConfig.Instance.gamePlayPackageSetting.packageName;
        var package = App.Res.TryGetPackage(name);
        if (package is null)
            Log.E($"[LevelRes] 找不到 {name} package");
        return package;
    }

    /// <summary>The program's own, which the package ships with; null before it is open.</summary>
    public static string? GetGamePlayPackageVersion() =>
        App.Res.TryGetPackage(QXGameConfig.Instance.gamePlayPackageSetting.packageName) is null ? null : Device.AppVersion;

    /// <summary>The package with everything else, or null before it is open.</summary>
    public static Package? GetDefaultPackage() => App.Res.TryGetPackage(GameSettingData.Setting?.defaultPackageName);

    /// <summary>Where what was downloaded for a package lies.</summary>
    public static string GetPackageSandboxRoot(string packageName) => PackageCache.GetFolder(packageName);
}
