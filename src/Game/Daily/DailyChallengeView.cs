using TQ;

namespace QXGame;

/// <summary>The calendar with a level for each day. It has no template yet, and nothing opens it before the daily challenge is available.</summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/DailyChallengeView")]
public sealed class DailyChallengeView : QxUIView;
