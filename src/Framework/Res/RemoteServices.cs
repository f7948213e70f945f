namespace TQ;

/// <summary>Where the content network keeps the files of one package. The roots are taken as they stand.</summary>
public sealed class RemoteServices(string defaultHostServer, string fallbackHostServer, string generation, string packageName)
{
    /// <summary>Below a root it holds the folders of all packages.</summary>
    public const string Folder = $"Bundles/{Utility.Path.Platform}";

    string _generation = generation;

    public string GetRemoteMainURL(string fileName) => GetUrl(defaultHostServer, fileName);

    public string GetRemoteFallbackURL(string fileName) => GetUrl(fallbackHostServer, fileName);

    /// <summary>All addresses of a file, the main one first.</summary>
    public string[] GetURLs(string fileName) =>
        fallbackHostServer == "" ? [GetRemoteMainURL(fileName)] : [GetRemoteMainURL(fileName), GetRemoteFallbackURL(fileName)];

    /// <summary>Which generation of the content is asked for from now on.</summary>
    public void SetGeneration(string generation) => _generation = generation;

    public string GetGeneration() => _generation;

    string GetUrl(string root, string fileName)
    {
        string query = fileName.EndsWith(".version", StringComparison.Ordinal) ? $"?generation={_generation}" : "";
        return $"{root}/{Folder}/{packageName}/{fileName}{query}";
    }
}
