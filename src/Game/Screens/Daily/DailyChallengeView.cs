using TQ;

namespace QXGame;

/// <summary>The calendar with a level for each day. It can't be opened before the daily challenge is available.</summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/DailyChallengeView")]
public sealed class DailyChallengeView : QxUIView;
