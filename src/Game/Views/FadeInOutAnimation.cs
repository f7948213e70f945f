using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// Fades a page in and out so that two pages are never seen at once: its ground covers what was there before its content comes, and its
/// content has gone before the ground does. The content is the last child of the page's root. It also plays whenever a covered page is
/// shown again.
/// </summary>
public sealed class FadeInOutAnimation : UIAnimationBase
{
    /// <summary>Each way.</summary>
    public const float Seconds = 0.5f;

    /// <summary>When the former page has gone and the next one begins.</summary>
    const float Change = 0.2f;

    public override void PlayEnterAnimation(Action? callback)
    {
        var (page, content) = StopFades();
        page.Alpha = content.Alpha = 0;
        page.interactable = true;
        page.FadeTo(1, Change);
        content.FadeTo(1, Seconds - Change).After(Change).OnComplete(() => End(callback, OnOpenAnimComplete));
    }

    public override void PlayExitAnimation(Action? callback)
    {
        var (page, content) = StopFades();
        // A second tap on the way out must not lead elsewhere.
        page.interactable = false;
        content.FadeTo(0, Change);
        page.FadeTo(0, Seconds - Change).After(Change).OnComplete(() => End(callback, OnCloseAnimComplete));
    }

    (CanvasGroup Page, CanvasGroup Content) StopFades()
    {
        var page = Root.GetOrAddComponent<CanvasGroup>();
        var content = Root.Children[^1].GetOrAddComponent<CanvasGroup>();
        Tween.KillAll(content, complete: true);
        Tween.KillAll(page, complete: true);
        return (page, content);
    }
}
