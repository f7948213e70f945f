using TQ;

namespace QXGame;

/// <summary>What lies over the board while a level is played.</summary>
[UIView(UILayer.BaseLayer, "Assets/QXGame/Bundles/UI/InGameView")]
public sealed class InGameView : UIView
{
    protected override BaseLogic? CreateLogic(object?[] args) => null;
}
