using System.Collections.Concurrent;

namespace Engine;

/// <summary>The text tables that are in use.</summary>
sealed class LanguageTables(string language)
{
    readonly ConcurrentDictionary<string, Dictionary<string, string>> _tables = new();
    string _chosen = language;
    string? _shown;

    public event Action? Changed;

    /// <summary>The chosen language, or English where no font has its letters.</summary>
    public string Language => _shown ??= CanBeRead(_chosen) ? _chosen : LanguageCodes.English;

    public string TextLanguage => Table(Language).Count > 0 || Table(LanguageCodes.English).Count == 0 ? Language : LanguageCodes.English;

    public void Choose(string language)
    {
        (_chosen, _shown) = (language, null);
        Isolated.Raise(Changed);
    }

    public string Translate(string key) =>
        Table(Language).TryGetValue(key, out var text) || Table(LanguageCodes.English).TryGetValue(key, out text) ? text : key;

    public void Forget()
    {
        _tables.Clear();
        _shown = null;
    }

    /// <summary>Looks for the first letter of the table that is not Latin.</summary>
    bool CanBeRead(string language)
    {
        foreach (var letter in Table(language).Values.SelectMany(static text => text.EnumerateRunes()))
        {
            if (letter.Value < Fonts.FirstUncertain)
                continue;
            bool canBeRead = Fonts.CanDraw(letter.Value, language);
            if (!canBeRead)
                EngineLog.Warning($"No font on this machine has the letters of the language '{language}', so texts are English");
            return canBeRead;
        }
        return true;
    }

    Dictionary<string, string> Table(string language) => _tables.GetOrAdd(language, static language =>
    {
        var address = $"Languages/{language}";
        try
        {
            return Packages.Has(address) ? Packages.Find<Dictionary<string, string>>(address) : [];
        }
        catch (AssetException fault)
        {
            EngineLog.Error(fault.Message);
            return [];
        }
    });
}
