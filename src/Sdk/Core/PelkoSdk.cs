using Engine;

namespace Pelko;

/// <summary>The SDK as the game asks it about itself.</summary>
public static class PelkoSdk
{
    static readonly Static<AppDetails> _details = new();
    static readonly Static<IPelkoSdkProtocol> _protocol = new();
    static readonly Static<PelkoRoot> _root = new();

    /// <summary>The app's own, unless others are put in their place for this game.</summary>
    public static AppDetails Details
    {
        get => _details.GetOrMake(static () => MazeTumultAppSpec.Instance.AppDetails);
        set => _details.Value = value;
    }

    /// <exception cref="InvalidOperationException">The SDK has not been started.</exception>
    public static IPelkoSdkProtocol Protocol => _protocol.Value ?? throw NotStarted();

    /// <inheritdoc cref="Protocol"/>
    public static PelkoRoot PelkoRoot => _root.Value ?? throw NotStarted();

    static InvalidOperationException NotStarted() => new("The SDK has not been started");
}
