using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// A popup's entry and exit: it swells a little and settles within 0.35 s. The entry counts as complete after 2.45 s; an exit
/// hands over after 0.245 s, when the popup has nearly gone.
/// </summary>
public sealed class DialogAnimation : UIAnimationBase
{
    /// <summary>From the end of the swell until the entry counts as complete.</summary>
    const float RestSeconds = 2.1f;
    const float FadeOutSeconds = 0.245f;

    static readonly Curve _step = new((0.33f, 0), (0.67f, 1));
    static readonly Curve _fadeOut = new((0, 0), (0.41f, 0.8f));

    public bool playEnterAni = true;
    public bool playExitAni = true;

    public override void PlayEnterAnimation(Action? callback)
    {
        if (Get<CanvasGroup>() is { } group)
        {
            // A view that was only hidden has faded before.
            Tween.KillAll(group, complete: true);
            group.Alpha = 1;
        }
        if (!playEnterAni)
        {
            callback?.Invoke();
            return;
        }
        Tween.KillAll(Root, complete: true);
        Root.LocalScale = new(1.01f);
        new Sequence(Root)
            .Append(Root.ScaleTo(1.015f, 0.07f).Ease(_step))
            .Append(Root.ScaleTo(1.015f, 0.035f).Ease(_step))
            .Append(Root.ScaleTo(1, 0.14f).Ease(_step))
            .Append(Root.ScaleTo(1.003f, 0.07f).Ease(_step))
            .Append(Root.ScaleTo(1, 0.035f).Ease(_step))
            .Wait(RestSeconds)
            .OnComplete(() => End(callback, OnOpenAnimComplete));
    }

    public override void PlayExitAnimation(Action? callback)
    {
        if (!playExitAni)
        {
            callback?.Invoke();
            return;
        }
        var group = this.GetOrAddComponent<CanvasGroup>();
        Tween.KillAll(Root, complete: true);
        Tween.KillAll(group, complete: true);
        group.FadeTo(0, FadeOutSeconds).Ease(_fadeOut).OnComplete(() => End(callback, OnCloseAnimComplete));
    }
}
