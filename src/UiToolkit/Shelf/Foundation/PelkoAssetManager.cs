using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Pelko.UI;

/// <summary>Makes what the toolkit itself brings, by its path below "Resources". Null, with the reason in the log, stands for what can't be had.</summary>
public static class PelkoAssetManager
{
    static readonly Static<LruCache<string, object>> _saved = new();

    static LruCache<string, object> Saved => _saved.GetOrMake(static () => new(256));

    /// <summary>Keeps something for a while: the 256 that were used last, until <see cref="Dispose"/>. A template stands in for the one at its path.</summary>
    public static void SaveAssets(string key, object asset) => Saved.Set(key, asset);

    public static bool GetAsset<T>(string key, [NotNullWhen(true)] out T? asset) where T : class =>
        (asset = Saved.TryGet(key, out var saved) ? saved as T : null) is not null;

    /// <summary>Forgets what was saved, as a settings page does when it closes.</summary>
    public static void Dispose() => _saved.Value?.Clear();

    public static Node? CreateObject(string assetPath, Node? parent = null)
    {
        try
        {
            var template = GetAsset<Template>(assetPath, out var saved) ? saved : Packages.LoadResource<Template>(assetPath);
            return template.Instantiate(parent);
        }
        catch (AssetException fault)
        {
            Log.E($"Can't load asset with path:{assetPath}\n{fault.Message}");
            return null;
        }
    }

    /// <summary>Like <see cref="CreateObject"/>; the component of this type on the new node.</summary>
    public static T? GetComponent<T>(string assetPath, Node? parent = null) where T : class => CreateObject(assetPath, parent)?.Get<T>();
}
