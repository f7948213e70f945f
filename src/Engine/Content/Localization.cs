namespace Engine;

/// <summary>Texts of the chosen language.</summary>
public static class Localization
{
    /// <summary>Codes such as "en" or "zh-CN", as the tables name them.</summary>
    public static IReadOnlyList<string> Languages => throw new NotImplementedException();

    /// <summary>The language in use; an unknown one falls back to its first part, then to English.</summary>
    public static string Language
    {
        get => throw new NotImplementedException();
        set => throw new NotImplementedException();
    }

    public static bool IsRightToLeft => throw new NotImplementedException();

    public static event Action? Changed;

    /// <returns>The text, in English when the language lacks it; the key itself when nothing has it.</returns>
    public static string Translate(string key) => throw new NotImplementedException();

    internal static void TellChanged() => Changed?.Invoke();
}
