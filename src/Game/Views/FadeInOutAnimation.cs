using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Fades a page in and out. It also plays whenever a covered page is shown again.</summary>
public sealed class FadeInOutAnimation : UIAnimationBase
{
    /// <summary>Each way.</summary>
    public const float Seconds = 0.5f;

    public override void PlayEnterAnimation(Action? callback)
    {
        var group = StopFades();
        group.Alpha = 0;
        group.FadeTo(1, Seconds).OnComplete(() => End(callback, OnOpenAnimComplete));
    }

    public override void PlayExitAnimation(Action? callback)
    {
        var group = StopFades();
        // A second tap on the way out must not lead elsewhere.
        group.interactable = false;
        group.FadeTo(0, Seconds).OnComplete(() => End(callback, OnCloseAnimComplete));
    }

    CanvasGroup StopFades()
    {
        var group = Root.GetOrAddComponent<CanvasGroup>();
        Tween.KillAll(group, complete: true);
        return group;
    }
}
