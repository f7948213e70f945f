using Engine;

namespace TQ;

/// <summary>Chooses the display language, and gives its texts.</summary>
public sealed class LanguageKit
{
    /// <summary>The code under which the texts of each language are kept; <see cref="ILLanguage.None"/> has none.</summary>
    public IReadOnlyDictionary<ILLanguage, string> LanguageCodeMap { get; } =
        Localization.Languages.Select(static (code, place) => ((ILLanguage)place, code)).ToDictionary();

    public ILLanguage CurrentLanguage { get; private set; } = ILLanguage.None;

    /// <summary>What the player's system is set to; English where the framework has no such language.</summary>
    public ILLanguage GetLanguageCodeBySystemLanguage() => Of(SystemLanguages.Current);

    /// <summary>Changes the language without telling anybody.</summary>
    public void ChangeLanguage(ILLanguage language)
    {
        CurrentLanguage = language;
        Localization.Language = LanguageCodeMap.GetValueOrDefault(language, LanguageCodeMap[ILLanguage.English]);
    }

    /// <summary>Changes the language and raises <see cref="Define.Event.CHANGE_LANGUAGE_INTERNAL"/>.</summary>
    /// <returns>False when no language has exactly this code; nothing is changed then.</returns>
    public bool ChangeLanguage(string? code)
    {
        foreach (var (language, known) in LanguageCodeMap)
        {
            if (known != code)
                continue;
            ChangeLanguage(language);
            App.Event.DispatchEvent(Define.Event.CHANGE_LANGUAGE_INTERNAL);
            return true;
        }
        return false;
    }

    /// <returns>The text in the current language; the key itself when nothing has it.</returns>
    public string Translate(string key) => Localization.Translate(key);

    public bool CurrentIsRTLLanguage() => Localization.IsRightToLeft;

    /// <summary>A language's code; for <see cref="ILLanguage.None"/> that of the player's system.</summary>
    public string GetLanguageStr(ILLanguage language)
    {
        if (language == ILLanguage.None)
            language = GetLanguageCodeBySystemLanguage();
        return LanguageCodeMap.GetValueOrDefault(language, "");
    }

    public ILLanguage GetUnknownLanguage() => ILLanguage.English;

    public void SetUnknownLanguage() => ChangeLanguage(GetUnknownLanguage());

    public void InitGameLanguage() => ChangeLanguage(GetLanguageCodeBySystemLanguage());

    static ILLanguage Of(SystemLanguage language) => language switch
    {
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified => ILLanguage.Chinese,
        SystemLanguage.ChineseTraditional => ILLanguage.ChineseTW,
        SystemLanguage.SerboCroatian => ILLanguage.Serbian,
        SystemLanguage.Faroese or SystemLanguage.Hindi or SystemLanguage.Unknown => ILLanguage.English,
        _ => Enum.Parse<ILLanguage>(language.ToString()),
    };
}
