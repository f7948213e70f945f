using Engine;

namespace Pelko;

/// <summary>Loads assets for SDK widgets on behalf of the host program.</summary>
public interface IAssetLoader
{
    Task<Template?> LoadObjectTemplate(string key);

    /// <param name="atlasPath">Where the sprite lies together with others; empty for none.</param>
    Task<Sprite?> LoadSprite(string spriteNameOrPath, string atlasPath);
}

/// <summary>Hands loads of SDK widgets to the loader that the host program registers. Without one they fail at once.</summary>
public sealed class AssetUtils
{
    static readonly Static<AssetUtils> _current = new();

    IAssetLoader? _loader;

    public static AssetUtils Instance => _current.GetOrMake(() => new AssetUtils());

    public static void Initialize(IAssetLoader loader) => Instance._loader = loader;

    public Task<Template?> LoadObjectTemplate(string key) => Loader.LoadObjectTemplate(key);

    public Task<Sprite?> LoadSprite(string spriteNameOrPath, string atlasPath = "") => Loader.LoadSprite(spriteNameOrPath, atlasPath);

    IAssetLoader Loader => _loader ?? throw new InvalidOperationException("AssetUtils has no loader. Call Initialize() first.");
}
