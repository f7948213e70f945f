using TQ;

namespace QXGame;

/// <summary>A line of text that goes by itself. Opened with the text and its seconds.</summary>
[UIView(UILayer.NotifyLayer, "Assets/QXGame/Bundles/UI/NotificationPopup")]
public sealed class NotificationPopup : UIView
{
    protected override BaseLogic? CreateLogic(object?[] args) => null;
}
