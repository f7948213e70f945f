namespace Engine;

/// <summary>The languages that a game may have texts in. Games store their places, so new ones go to the end.</summary>
static class LanguageCodes
{
    public const string English = "en";

    static readonly string[] _rightToLeft = ["ar", "he", "fa", "ur"];

    public static readonly IReadOnlyList<string> All =
    [
        English, "zh-CN", "zh-TW", "ja", "ko", "fr-FR", "de-DE", "ru", "it-IT", "pt-PT", "es-ES", "nl-NL", "vi", "tr", "id", "pl",
        "ms", "th", "el", "ar", "he", "sv-SE", "da", "fi", "is", "af", "sq", "am", "hy", "az", "bn", "eu-ES", "be", "bg", "my", "ca",
        "zh-HK", "hr", "cs", "et", "fr-CA", "gl-ES", "ka", "gu", "hi", "hu", "kn", "kk", "km", "ky", "lo", "lv", "lt", "mk", "ms-MY",
        "ml", "mr", "mn", "ne", "nb", "fa", "pt-BR", "pa", "ro", "sr", "si", "sk", "sl", "es-US", "sw", "tl", "ta", "te", "uk", "ur",
        "zu",
    ];

    public static bool IsRightToLeft(string language) => _rightToLeft.Contains(language);

    /// <summary>The code itself, else the first one of the same language, else English.</summary>
    public static string Match(string wanted)
    {
        var first = FirstPart(wanted);
        return Find(code => code.Equals(wanted, StringComparison.OrdinalIgnoreCase))
            ?? Find(code => FirstPart(code).Equals(first, StringComparison.OrdinalIgnoreCase))
            ?? English;
    }

    static string FirstPart(string code) => code.Split('-', '_')[0];

    static string? Find(Func<string, bool> fits) => All.FirstOrDefault(fits);
}
