using Engine;

namespace Pelko;

/// <summary>What a tester asks of the SDK on the command line, as "--key=value".</summary>
static class LaunchArguments
{
    /// <summary>Null for a key that is not there or has no value. Of several, the last counts.</summary>
    public static string? GetString(string key)
    {
        string start = $"--{key}=";
        return Host.Arguments.LastOrDefault(argument => argument.Length > start.Length && argument.StartsWith(start, StringComparison.Ordinal))?[start.Length..];
    }

    /// <summary>"true", "false", "1" or "0"; null for anything else.</summary>
    public static bool? GetBool(string key) => GetString(key) switch
    {
        "1" => true,
        "0" => false,
        var text => bool.TryParse(text, out bool value) ? value : null,
    };
}
