using Engine;

namespace Pelko;

/// <summary>What a tester asks of the SDK on the command line.</summary>
static class LaunchArguments
{
    const string Debug = "--pelko_debug=";

    /// <summary>"--pelko_debug=1" switches the debug mode on for this and all later starts, "--pelko_debug=0" off again.</summary>
    public static void Apply()
    {
        switch (Host.Arguments.LastOrDefault(static argument => argument.StartsWith(Debug, StringComparison.Ordinal))?[Debug.Length..].ToLowerInvariant())
        {
            case "1" or "true":
                BasicSettings.Instance.DebugMode.Set(true);
                break;
            case "0" or "false":
                BasicSettings.Instance.DebugMode.Set(false);
                break;
        }
    }
}
