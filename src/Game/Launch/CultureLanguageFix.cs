using System.Globalization;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Tells regions apart that share a language but not its words.</summary>
public static class CultureLanguageFix
{
    /// <summary>By culture name, whatever its case.</summary>
    public static readonly IReadOnlyDictionary<string, ILLanguage> CultureOverrides = new Dictionary<string, ILLanguage>(StringComparer.OrdinalIgnoreCase)
    {
        ["kk"] = ILLanguage.Kazakh,
        ["kk-KZ"] = ILLanguage.Kazakh,
        ["zh-CN"] = ILLanguage.Chinese,
        ["zh-TW"] = ILLanguage.ChineseTW,
        ["zh-HK"] = ILLanguage.ChineseHK,
        ["pt-PT"] = ILLanguage.Portuguese,
        ["pt-BR"] = ILLanguage.PortugueseBR,
        ["fr-FR"] = ILLanguage.French,
        ["fr-CA"] = ILLanguage.FrenchCA,
        ["es-ES"] = ILLanguage.Spanish,
        ["es-US"] = ILLanguage.SpanishUS,
        ["ms-MY"] = ILLanguage.MalayMalaysia,
    };

    /// <summary>
    /// Chooses the language that the player reads the system in, however it writes dates; without an override the kit's own choice
    /// stands.
    /// </summary>
    public static void InitLanguage(LanguageKit language)
    {
        string culture = CultureInfo.CurrentUICulture.Name;
        Log.I($"[Qx-Game] culture: {culture}");
        if (CultureOverrides.TryGetValue(culture, out var fitting))
            language.ChangeLanguage(fitting);
    }
}
