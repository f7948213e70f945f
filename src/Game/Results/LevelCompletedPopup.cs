using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>A picture of the level as it was, and its coins, which fly when the player goes on.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/LevelCompletedPopup")]
public sealed class LevelCompletedPopup : PlayView
{
    const string Main = "root/cg_panel/obj_main/";
    const float PanelFadeSeconds = 0.2f, SecondsToFlight = 0.334f;

    [At("root/cg_panel")] CanvasGroup cg_panel = null!;
    [At(Main + "levelPanel/img_level_bg")] Image img_level_bg = null!;
    [At(Main + "levelPanel/container/raw_level")] RawImage raw_level = null!;
    [At(Main + "levelPanel/container/raw_level")] AspectRatio _picture = null!;
    [At(Main + "levelPanel/txt_level_index")] Text txt_level_index = null!;
    [At(Main + "reward/txt_count")] Text txt_count = null!;
    [At("root/btn_continue")] Button btn_continue = null!;
    [At("root/safe_area/obj_reward")] Node obj_reward = null!;
    [At("root/safe_area/obj_reward")] CoinFlight _flight = null!;

    protected override void OnEnter()
    {
        base.OnEnter();
        UIUtil.AddSafeListener(btn_continue, Continue, 0.5f);
        txt_level_index.Value = UIUtil.FormatLevel(GlobalSettings.Instance.UISetting.mainPageParams.levelNameFormat, LevelContext.Instance!.LevelIndex + 1);
        long coins = LevelMisc.GetSettleRewardCoins();
        _flight.Prepare(coins);
        txt_count.Value = CoinFlight.WriteReward(coins);
        img_level_bg.Color = ThemeManager.Instance.GetBackgroundColor();
        if (LevelWorld.Instance.LevelTex is { } picture)
        {
            raw_level.Texture = picture;
            _picture.Ratio = (float)picture.Width / picture.Height;
        }
        UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.levelSuccessAudioPath);
        VibrationKit.Success();
    }

    void Continue()
    {
        btn_continue.interactable = false;
        cg_panel.FadeTo(0, PanelFadeSeconds);
        obj_reward.Active = true;
        Get<Animator>()!.Play("Continue");
        UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.coinPopupAudioPath);
        Tween.Wait(
            this, SecondsToFlight,
            () => _flight.Run(LevelMisc.GetSettleRewardCoins(), () => SettleStep.Run(this, QxAdsManager.MainScene)));
    }
}
