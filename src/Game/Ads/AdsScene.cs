namespace QXGame;

/// <summary>A place in the game where an advertisement may come.</summary>
public sealed class AdsScene(string sceneName)
{
    public readonly string sceneName = sceneName;
}
