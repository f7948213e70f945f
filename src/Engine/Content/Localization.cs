using System.Globalization;

namespace Engine;

/// <summary>Texts of the chosen language.</summary>
/// <remarks>
/// Each language has a table among the assets: "Languages/en.json" below the base folder, with keys such as "common/play".
/// The system's language is in use until another is chosen.
/// </remarks>
public static class Localization
{
    static readonly Static<LanguageTables> _tables = new();

    static LanguageTables Tables => _tables.GetOrMake(static () => new LanguageTables(LanguageCodes.Match(CultureInfo.CurrentUICulture.Name)));

    /// <summary>Codes such as "en" or "zh-CN", as the tables are named.</summary>
    public static IReadOnlyList<string> Languages => LanguageCodes.All;

    /// <summary>
    /// The language in use; an unknown one falls back to its first part, then to English, and so does one whose letters no font has.
    /// </summary>
    public static string Language
    {
        get => Tables.Language;
        set
        {
            var language = LanguageCodes.Match(value);
            if (language != Tables.Language)
                Tables.Choose(language);
        }
    }

    /// <summary>That of the texts that are shown: English ones stand in for a language without texts.</summary>
    public static string TextLanguage => Tables.TextLanguage;

    /// <summary>Whether the texts that are shown run from right to left.</summary>
    public static bool IsRightToLeft => LanguageCodes.IsRightToLeft(TextLanguage);

    /// <summary>Another language is in use. Listeners stay until they leave or the game ends.</summary>
    public static event Action? Changed
    {
        add => Tables.Changed += value;
        remove
        {
            if (_tables.Value is { } present)
                present.Changed -= value;
        }
    }

    /// <returns>The text, in English when the language lacks it; the key itself when nothing has it.</returns>
    public static string Translate(string key) => Tables.Translate(key);

    /// <summary>Has the tables read anew, because a package was opened or closed.</summary>
    internal static void Renew() => _tables.Value?.Forget();
}
