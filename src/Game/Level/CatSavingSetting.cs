namespace QXGame;

/// <summary>Times of the trapped cats' scenes, in seconds.</summary>
public sealed class CatSavingSetting
{
    public float enterAnimationInterval = 0.3f;
    public float enterMaskFadeInOutDuration = 0.2f;
    public float trappedAnimationDuration = 1.8f;
    public float walkAnimationDuration = 1.6f;
    public float trappedAnimationAudioInterval = 1;
    public float walkAnimationAudioInterval = 1;
}
