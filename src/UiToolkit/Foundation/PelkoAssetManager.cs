using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Pelko.UI;

/// <summary>Makes what the toolkit itself brings: templates and sprites by their path below "Resources".</summary>
public interface IAssetProvider : IDisposable
{
    Node? CreateObject(string assetPath, Node? parent = null);

    Sprite? GetSprite(string assetPath);

    /// <summary>Like <see cref="CreateObject"/>; the component of this type on the new node.</summary>
    T? GetComponent<T>(string assetPath, Node? parent = null) where T : class;
}

/// <summary>Keeps the 256 templates and sprites that were used last.</summary>
public sealed class PelkoAssetManager : IAssetProvider
{
    const int Capacity = 256;

    static readonly Static<PelkoAssetManager> _current = new();

    readonly LruCache<string, object> _assetCache = new(Capacity);

    public static PelkoAssetManager Instance => _current.GetOrMake(static () => new PelkoAssetManager());

    public void SaveAssets(string key, object obj) => _assetCache.Set(key, obj);

    public bool GetAsset<T>(string key, [NotNullWhen(true)] out T? asset) where T : class
    {
        asset = _assetCache.TryGet(key, out var kept) ? kept as T : null;
        return asset is not null;
    }

    /// <returns>Null, with the reason in the log, when it can't be had.</returns>
    public Template? LoadTemplate(string assetPath) =>
        Load<Template>(assetPath, fault => Log.E($"Can't load asset with path:{assetPath}\n{fault.Message}"));

    /// <returns>Null when it can't be had.</returns>
    public Sprite? LoadSprite(string assetPath) => Load<Sprite>(assetPath, static _ => { });

    public Node? CreateObject(string assetPath, Node? parent = null) => LoadTemplate(assetPath)?.Instantiate(parent);

    public Sprite? GetSprite(string assetPath) => LoadSprite(assetPath);

    public T? GetComponent<T>(string assetPath, Node? parent = null) where T : class => CreateObject(assetPath, parent)?.Get<T>();

    /// <summary>Forgets what it keeps, and stays of use.</summary>
    public void Dispose() => _assetCache.Clear();

    T? Load<T>(string path, Action<AssetException> fail) where T : class
    {
        if (GetAsset<T>(path, out var kept))
            return kept;
        try
        {
            var asset = Packages.LoadResource<T>(path);
            SaveAssets(path, asset);
            return asset;
        }
        catch (AssetException fault)
        {
            fail(fault);
            return null;
        }
    }
}
