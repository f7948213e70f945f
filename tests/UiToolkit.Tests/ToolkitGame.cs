using Engine;
using Engine.Tests;
using Pelko;
using Pelko.UI;

namespace UiToolkit.Tests;

/// <summary>A host whose texts are their own keys, and whose assets are the test's.</summary>
public abstract class ToolkitGame : TestGame, ITranslator, Pelko.IAssetLoader, Pelko.UI.IAssetLoader
{
    static ToolkitGame() => Template.Register(typeof(PelkoApp).Assembly);

    protected ToolkitGame()
    {
        PelkoApp.Init(this, this);
        AssetUtils.Initialize(this);
    }

    string ITranslator.GetRegionCode() => "en";

    void ITranslator.SetRegionCode(string regionCode) => throw new NotSupportedException();

    string ITranslator.GetText(string key) => key;

    public Template LoadObjectTemplate(string key) => Packages.LoadResource<Template>(key);

    public Sprite? LoadSprite(string spriteNameOrPath, string? atlasPath = null) =>
        string.IsNullOrEmpty(spriteNameOrPath) ? null : Packages.Find<Sprite>(spriteNameOrPath);

    Font? Pelko.UI.IAssetLoader.LoadFont(string key) => null;

    Task<Template?> Pelko.IAssetLoader.LoadObjectTemplate(string key) => Task.FromResult<Template?>(LoadObjectTemplate(key));

    Task<Sprite?> Pelko.IAssetLoader.LoadSprite(string spriteNameOrPath, string atlasPath) => Task.FromResult(LoadSprite(spriteNameOrPath));
}
