using System.Globalization;

namespace TQ;

/// <summary>The languages that a device can be set to, as far as they are told apart.</summary>
public enum SystemLanguage
{
    Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English,
    Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian,
    Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak,
    Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Hindi, Unknown,
}

static class SystemLanguages
{
    /// <summary>ISO 639 codes in the order of <see cref="SystemLanguage"/>.</summary>
    static readonly string[] _codes =
    [
        "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en",
        "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is", "id", "it",
        "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro", "ru", "sh", "sk",
        "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant", "hi",
    ];

    /// <summary>The language that the player's system is set to.</summary>
    public static SystemLanguage Current => Of(CultureInfo.CurrentUICulture);

    public static SystemLanguage Of(CultureInfo culture)
    {
        string code = culture.TwoLetterISOLanguageName switch
        {
            "nb" or "nn" => "no",
            "sr" or "hr" or "bs" => "sh",
            "zh" when culture.Name.EndsWith("-TW") || culture.Name.EndsWith("-HK") || culture.Name.EndsWith("-MO")
                || culture.Name.Contains("Hant") => "zh-Hant",
            var plain => plain,
        };
        int index = Array.IndexOf(_codes, code);
        return index < 0 ? SystemLanguage.Unknown : (SystemLanguage)index;
    }
}
