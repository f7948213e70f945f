using System.Text.Json;
using Engine;

namespace Pelko;

/// <summary>The game's short way into the SDK.</summary>
public static class LegacySDKProxy
{
    /// <summary>The built-in resource that speaks for the remote source: one JSON object or text for each key.</summary>
    const string RemoteSource = "remote_config";

    static readonly Static<Dictionary<string, string?>> _remoteTexts = new();

    /// <summary>What the remote source says under a key, "" when it doesn't know the key.</summary>
    /// <param name="defaultValue">Only for a key that the source names without a value.</param>
    public static string GetRemoteString(string key, string defaultValue) =>
        _remoteTexts.GetOrMake(ReadRemoteSource).GetValueOrDefault(key, "") ?? defaultValue;

    static Dictionary<string, string?> ReadRemoteSource()
    {
        try
        {
            using var source = JsonDocument.Parse(Packages.LoadResource<string>(RemoteSource));
            return source.RootElement.EnumerateObject().ToDictionary(
                static entry => entry.Name,
                static entry => entry.Value.ValueKind == JsonValueKind.Null ? null : entry.Value.ToString());
        }
        catch (Exception fault) when (fault is AssetException or JsonException or InvalidOperationException)
        {
            Log.W($"The remote configuration can't be read, the built-in values hold: {fault.Message}", nameof(LegacySDKProxy));
            return [];
        }
    }
}
