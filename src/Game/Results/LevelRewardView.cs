using Engine;
using TQ;

namespace QXGame;

/// <summary>Goes on by itself.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/LevelRewardView")]
public sealed class LevelRewardView : RewardView
{
    const int MillisecondsToClaim = 2167;

    protected override void OnEnter()
    {
        base.OnEnter();
        Tween.Wait(this, MillisecondsToClaim / 1000f, Claim);
    }
}
