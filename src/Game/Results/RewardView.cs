using Engine;
using Levels;

namespace QXGame;

/// <summary>"Well done" with the coins that a level has brought, which then fly into the counter.</summary>
public abstract class RewardView : PlayView
{
    const string Main = "root/safe_area/obj_Main", Reward = "root/safe_area/reward";
    const float SecondsToFlight = 0.083f;

    [At(Main)] Node obj_Main = null!;
    [At(Main + "/img_title")] Image img_title = null!;

    /// <summary>Takes the title's place when the coins fly.</summary>
    [At(Reward + "/img_title")] Image _lateTitle = null!;
    [At(Main + "/vfx_object_light_bg/Front/content/txt_reward_base")] Text txt_reward_base = null!;
    [At(Reward)] CoinFlight _flight = null!;

    /// <summary>The coins being shown and claimed.</summary>
    protected long RewardCoins { get; private set; }

    protected override void OnEnter()
    {
        base.OnEnter();
        UIUtil.SwitchSpriteByLanguage(img_title, "img_WellDone");
        UIUtil.SwitchSpriteByLanguage(_lateTitle, "img_WellDone");
        ShowReward(LevelMisc.GetSettleRewardCoins());
        UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.levelSuccessAudioPath);
        VibrationKit.Success();
    }

    protected void ShowReward(long coins)
    {
        RewardCoins = coins;
        _flight.Prepare(coins);
        txt_reward_base.Value = CoinFlight.WriteReward(coins);
    }

    /// <summary>The coins fly, and then the next level follows.</summary>
    protected void Claim()
    {
        GameEvent.LevelSettleRewardClaimed.Raise(LevelWorld.Instance.CurrentLevel!, RewardCoins);
        Get<Animator>()!.Play("Step02");
        Tween.Wait(this, SecondsToFlight, () =>
        {
            UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.coinPopupAudioPath);
            obj_Main.Active = false;
            _flight.Run(RewardCoins, () => SettleStep.Run(this, LevelMisc.GetSettleInterstitialScene()));
        });
    }
}
