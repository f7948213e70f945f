using Engine;
using Pelko;

namespace QXGame;

/// <summary>Gives the SDK's widgets the game's assets, at once. The log says what can't be had.</summary>
public sealed class QXGameAssetLoader : IAssetLoader, Pelko.UI.IAssetLoader
{
    public Template? LoadObjectTemplate(string key) => Load<Template>(key);

    public Sprite? LoadSprite(string spriteNameOrPath, string? atlasPath = null) =>
        Load<Sprite>(string.IsNullOrEmpty(atlasPath) ? spriteNameOrPath : $"{atlasPath}/{spriteNameOrPath}");

    public Font? LoadFont(string key) => Load<Font>(key);

    Task<Template?> IAssetLoader.LoadObjectTemplate(string key) => Task.FromResult(LoadObjectTemplate(key));

    Task<Sprite?> IAssetLoader.LoadSprite(string spriteNameOrPath, string atlasPath) => Task.FromResult(LoadSprite(spriteNameOrPath, atlasPath));

    static T? Load<T>(string? address) where T : class
    {
        if (string.IsNullOrEmpty(address))
            return null;
        try
        {
            return Packages.Find<T>(address);
        }
        catch (AssetException fault)
        {
            Log.E(fault.Message);
            return null;
        }
    }
}
