using Engine;
using Pelko;

namespace QXGame;

/// <summary>
/// For a view that comes unasked and where a tap can't be taken back: its buttons don't answer at once, as a tap that was under way was
/// meant for what was there before.
/// </summary>
public sealed class LateButtons : Component
{
    /// <summary>Until the end of the first tap that counts. Nobody answers what he sees much sooner, or needs longer to stop his finger.</summary>
    const float Seconds = 0.4f;

    protected override void OnWake()
    {
        var buttons = this.GetOrAddComponent<CanvasGroup>();
        buttons.interactable = false;
        Tween.Wait(this, Seconds, () => buttons.interactable = true);
    }
}
