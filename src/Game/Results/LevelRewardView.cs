using Engine;
using TQ;

namespace QXGame;

/// <summary>Goes on by itself.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/LevelRewardView")]
public sealed class LevelRewardView : RewardView
{
    const float SecondsToClaim = 2.167f;

    protected override void OnEnter()
    {
        base.OnEnter();
        Tween.Wait(this, SecondsToClaim, Claim);
    }
}
