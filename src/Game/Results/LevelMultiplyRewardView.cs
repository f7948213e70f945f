using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>Waits for the player, who may have more coins for watching an advertisement.</summary>
[UIView(UILayer.BaseLayer, "Assets/QXGame/Bundles/UI/LevelMultiplyRewardView")]
public sealed class LevelMultiplyRewardView : RewardView
{
    [At("root/safe_area/btn_multiply")] Button btn_multiply = null!;
    [At("root/safe_area/btn_multiply/context/txt_multiply_gold_count")] Text txt_multiply_gold_count = null!;
    [At("root/safe_area/btn_continue_overlay")] Button btn_continue_overlay = null!;

    static long OfferedCoins => LevelMisc.GetSettleRewardRvCoins();

    protected override void OnEnter()
    {
        base.OnEnter();
        txt_multiply_gold_count.Value = CoinFlight.WriteReward(OfferedCoins);
        UIUtil.AddSafeButtonListener(btn_multiply, Watch);
        UIUtil.AddSafeListener(btn_continue_overlay, GoOn, 0.5f);
    }

    void Watch()
    {
        btn_multiply.interactable = btn_continue_overlay.interactable = false;
        QxAdsManager.Instance.ShowRewarded(LevelMisc.GetSettleRewardedScene(), isEarned =>
        {
            if (isEarned)
                Multiply();
            GoOn();
        });
    }

    void Multiply()
    {
        if (OfferedCoins > RewardCoins)
            GameProfile.Instance.UserProfile.AddCoins(OfferedCoins - RewardCoins);
        LevelMisc.MarkSettleRewardedWatched();
        if (this.IsAlive())
            ShowReward(OfferedCoins);
    }

    void GoOn()
    {
        if (!this.IsAlive())
            return;
        btn_multiply.interactable = btn_continue_overlay.interactable = false;
        btn_multiply.Get<Animator>()!.Play("Leave");
        btn_continue_overlay.Get<Animator>()!.Play("Leave");
        Claim();
    }
}
