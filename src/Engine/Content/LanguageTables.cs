using System.Collections.Concurrent;

namespace Engine;

/// <summary>The text tables that are in use.</summary>
sealed class LanguageTables(string language) : IDisposable
{
    readonly ConcurrentDictionary<string, Dictionary<string, string>> tables = new();

    public string Language { get; set; } = language;

    public string Translate(string key) =>
        Table(Language).TryGetValue(key, out var text) || Table(LanguageCodes.English).TryGetValue(key, out text) ? text : key;

    public void Forget() => tables.Clear();

    public void Dispose() => Localization.DropListeners();

    Dictionary<string, string> Table(string language) => tables.GetOrAdd(language, static language =>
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
