using Engine;

namespace Pelko.UI;

/// <summary>Makes what the toolkit itself brings, by its path below "Resources". Null, with the reason in the log, stands for what can't be had.</summary>
public static class PelkoAssetManager
{
    public static Node? CreateObject(string assetPath, Node? parent = null)
    {
        try
        {
            return Packages.LoadResource<Template>(assetPath).Instantiate(parent);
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
