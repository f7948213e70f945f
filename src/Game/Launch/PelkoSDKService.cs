using TQ;

namespace QXGame;

/// <summary>The game's door to the SDK.</summary>
public sealed class PelkoSDKService : Singleton<PelkoSDKService>
{
    /// <summary>Ends when the SDK is ready; its stored properties are open before the game begins.</summary>
    public new Task<bool> Initialize()
    {
        RemoteConfigsManager.Instance.UpdateAllConfigs();
        return Task.FromResult(true);
    }

    /// <summary>Tells the analytics which theme the player sees. Nothing is recorded yet.</summary>
    public void ApplyTheme(Theme theme)
    {
    }
}
