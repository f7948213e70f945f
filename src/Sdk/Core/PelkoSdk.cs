using Engine;

namespace Pelko;

/// <summary>The SDK as the game asks it about itself.</summary>
public static class PelkoSdk
{
    static readonly Static<AppDetails> _details = new();

    /// <summary>The app's own, unless others are put in their place for this game.</summary>
    public static AppDetails Details
    {
        get => _details.GetOrMake(static () => MazeTumultAppSpec.Instance.AppDetails);
        set => _details.Value = value;
    }
}
