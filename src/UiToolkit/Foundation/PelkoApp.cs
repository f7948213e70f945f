using Engine;

namespace Pelko.UI;

/// <summary>The host program's texts and assets, as all widgets ask for them. The host installs both once, before the first widget.</summary>
public static class PelkoApp
{
    sealed record Host(ITranslator Translator, IAssetLoader Assets);

    static readonly Static<Host> _host = new();

    static Host Current => _host.Value ?? throw new InvalidOperationException("PelkoApp has no host. Call Init() first.");

    public static void Init(ITranslator translator, IAssetLoader assetLoader) => _host.Value = new Host(translator, assetLoader);

    /// <returns>Null without a host; widgets show nothing then.</returns>
    public static string? GetText(string key) => _host.Value?.Translator.GetText(key);

    /// <inheritdoc cref="ITranslator.GetRegionCode"/>
    public static string? GetRegionCode() => _host.Value?.Translator.GetRegionCode();

    public static void SetRegionCode(string regionCode) => Current.Translator.SetRegionCode(regionCode);

    public static Template? LoadObjectTemplate(string key) => Current.Assets.LoadObjectTemplate(key);

    public static Sprite? LoadSprite(string key) => Current.Assets.LoadSprite(key);

    public static Font? LoadFont(string key) => Current.Assets.LoadFont(key);

    /// <returns>False when there is no such sprite; the image stays as it was.</returns>
    public static bool SetIconToImage(string? key, Image? icon)
    {
        if (string.IsNullOrEmpty(key) || !icon.IsAlive() || LoadSprite(key) is not { } sprite)
            return false;
        icon.Sprite = sprite;
        return true;
    }
}
