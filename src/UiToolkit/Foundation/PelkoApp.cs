using Engine;
using Pelko.UI.Base;

namespace Pelko.UI;

/// <summary>The host program's texts and assets, as all widgets ask for them. The host installs both once, before the first widget.</summary>
public static class PelkoApp
{
    sealed record Host(ITranslator Translator, Base.IAssetLoader Assets);

    static readonly Static<Host> _host = new();

    static Base.IAssetLoader Assets => _host.Value?.Assets ?? throw new InvalidOperationException("PelkoApp has no assets. Call Init() first.");

    public static void Init(ITranslator translator, Base.IAssetLoader assetLoader) => _host.Value = new Host(translator, assetLoader);

    /// <returns>Null without a translator; widgets show nothing then.</returns>
    public static string? GetText(string key) => _host.Value?.Translator.GetText(key);

    /// <inheritdoc cref="ITranslator.GetRegionCode"/>
    public static string? GetRegionCode() => _host.Value?.Translator.GetRegionCode();

    public static void SetRegionCode(string regionCode) =>
        (_host.Value?.Translator ?? throw new InvalidOperationException("PelkoApp has no translator. Call Init() first.")).SetRegionCode(regionCode);

    public static Template? LoadObjectTemplate(string key) => Assets.LoadObjectTemplate(key);

    public static Sprite? LoadSprite(string key) => Assets.LoadSprite(key);

    public static Font? LoadFont(string key) => Assets.LoadFont(key);

    /// <returns>False when there is no such sprite; the image stays as it was.</returns>
    public static bool SetIconToImage(string? key, Image? icon)
    {
        if (string.IsNullOrEmpty(key) || !icon.IsAlive() || LoadSprite(key) is not { } sprite)
            return false;
        icon.Sprite = sprite;
        return true;
    }

    /// <param name="overrideFontFamily">Has no effect: a <see cref="FontFamilyAdapter"/> chooses the letters.</param>
    /// <returns>Always true.</returns>
    public static bool SetFontToText(int? fontSize, Text text, PelkoFontFamily? overrideFontFamily = null)
    {
        text.Size = fontSize ?? text.Size;
        return true;
    }
}
