using System.Collections.Concurrent;

namespace Engine;

/// <summary>The text tables that are in use.</summary>
sealed class LanguageTables(string language)
{
    readonly ConcurrentDictionary<string, Dictionary<string, string>> _tables = new();

    public event Action? Changed;

    public string Language { get; private set; } = language;

    public void Choose(string language)
    {
        Language = language;
        Isolated.Raise(Changed);
    }

    public string Translate(string key) =>
        Table(Language).TryGetValue(key, out var text) || Table(LanguageCodes.English).TryGetValue(key, out text) ? text : key;

    public void Forget() => _tables.Clear();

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
