/*
 * Numbers the display languages by position: LanguageKit casts each index of the engine's code
 * list to this type, so reordering members would mismatch the codes.
 */
namespace TQ;

/// <summary>The engine's languages, in the order of their codes. The numbers are stored.</summary>
public enum ILLanguage
{
    /// <summary>
    /// Lies below index 0, so no code maps to it.
    /// </summary>
    None = -1,
    /// <summary>
    /// LanguageKit parses SystemLanguage names into these, so renaming Japanese would make that
    /// throw.
    /// </summary>
    English, Chinese, ChineseTW, Japanese, Korean, French, German, Russian, Italian, Portuguese,
    Spanish, Dutch, Vietnamese, Turkish, Indonesian, Polish, Malay, Thai, Greek, Arabic,
    Hebrew, Swedish, Danish, Finnish, Icelandic, Afrikaans, Albanian, Amharic, Armenian, Azerbaijani,
    Bangla, Basque, Belarusian, Bulgarian, Burmese, Catalan, ChineseHK, Croatian, Czech, Estonian,
    FrenchCA, Galician, Georgian, Gujarati, Hindi, Hungarian, Kannada, Kazakh, Khmer, Kyrgyz,
    Lao, Latvian, Lithuanian, Macedonian, MalayMalaysia, Malayalam, Marathi, Mongolian, Nepali, Norwegian,
    Persian, PortugueseBR, Punjabi, Romanian, Serbian, Sinhala, Slovak, Slovenian, SpanishUS, Swahili,
    Tagalog, Tamil, Telugu, Ukrainian, Urdu, Zulu,
}
