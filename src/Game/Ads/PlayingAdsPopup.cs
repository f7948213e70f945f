using Engine;
using TQ;

namespace QXGame;

/// <summary>
/// Covers the screen while an advertisement is awaited or runs. Opened with a callback, which hears false when the player stops waiting;
/// without one the player can't. The owner closes the cover when the advertisement has ended.
/// </summary>
[UIView(UILayer.NotifyLayer, "Assets/QXGame/Bundles/UI/PlayingAdsPopup")]
public sealed class PlayingAdsPopup : QxUIView
{
    [At("root/btn_close")] Button btn_close = null!;
    Action<bool>? _closeAction;

    protected override void OnEnter()
    {
        base.OnEnter();
        _closeAction = _args is [Action<bool> callback, ..] ? callback : null;
        btn_close.Node.Active = _closeAction is not null;
        btn_close.AddListener(CloseClick);
    }

    void CloseClick()
    {
        _closeAction?.Invoke(false);
        App.UI.Close<PlayingAdsPopup>();
    }
}
