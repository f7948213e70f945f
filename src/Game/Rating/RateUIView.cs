using TQ;

namespace QXGame;

/// <summary>Asks how the player likes the game. Opened with what to do once it has closed. It has no template yet, and nothing opens it.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/RateUIView")]
public sealed class RateUIView : QxUIView;
