using Engine;

namespace Pelko.UI;

/// <summary>The host program's languages.</summary>
public interface ITranslator
{
    /// <summary>The code of the language that is shown.</summary>
    string GetRegionCode();

    void SetRegionCode(string regionCode);

    /// <summary>What the key says in the language that is shown.</summary>
    string GetText(string key);
}

/// <summary>The host program's assets. Null stands for what it does not have.</summary>
public interface IAssetLoader
{
    Template? LoadObjectTemplate(string key);

    /// <param name="atlasPath">Where the sprite lies together with others; none for a path of its own.</param>
    Sprite? LoadSprite(string spriteNameOrPath, string? atlasPath = null);

    Font? LoadFont(string key);
}
