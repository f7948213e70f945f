using TQ;

namespace QXGame;

/// <summary>The home page. Opened with whether it comes in with its animation.</summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/MainPageView")]
public sealed class MainPageView : QxUIView
{
}
