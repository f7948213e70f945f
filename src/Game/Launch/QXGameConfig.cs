using Engine;

namespace QXGame;

/// <summary>Names the package that holds the levels. Built in, so that it can be read before any package.</summary>
public sealed class QXGameConfig
{
    static readonly Static<QXGameConfig> _current = new();

    public AssetPackageSetting gamePlayPackageSetting = new();

    /// <exception cref="AssetException">The built-in resource is missing or faulty.</exception>
    public static QXGameConfig Instance => _current.GetOrMake(static () => Packages.LoadResource<QXGameConfig>("QXGameConfig"));
}

public sealed class AssetPackageSetting
{
    public string packageName = "";
}
