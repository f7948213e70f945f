namespace Pelko;

/// <summary>What the SDK is told about this app. Its makers have published nothing yet.</summary>
public sealed class MazeTumultAppSpec
{
    public static MazeTumultAppSpec Instance { get; } = new();

    public AppDetails AppDetails { get; } = new();
}
