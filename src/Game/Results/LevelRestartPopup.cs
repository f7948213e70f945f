using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>The lost level from its start. Both buttons lead there.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/LevelRestartPopup")]
public sealed class LevelRestartPopup : PlayView
{
    public const string PopupName = "fail2";

    [At("root/img_dialog_base/btn_restart")] Button btn_restart = null!;
    [At("root/img_dialog_base/btn_close")] Button btn_close = null!;
    bool _isDecided;

    protected override void OnEnter()
    {
        base.OnEnter();
        UIUtil.AddSafeButtonListener(btn_restart, () => Restart("restart"));
        UIUtil.AddSafeButtonListener(btn_close, () => Restart("cancel"));
        GameEvent.ShowPopup.Raise(PopupName);
    }

    protected override void OnDeviceBack() => btn_close.Click();

    void Restart(string choice)
    {
        if (_isDecided)
            return;
        _isDecided = true;
        if (WantsAdvertisement())
            QxAdsManager.Instance.ShowInterstitial(LevelMisc.GetSettleInterstitialScene(), _ => Close());
        else
            Close();
        GameEvent.ClosePopup.Raise(PopupName, choice);
    }

    static bool WantsAdvertisement()
    {
        var ads = RemoteConfigsManager.Instance.GetConfig<AdsConfig>();
        return ads.open_restart_lv_iads && ads.iads_lv < GameProfile.Instance.MainLineProfile.DisplayLevelNumber;
    }

    void Close()
    {
        if (this.IsAlive())
            App.UI.Close<LevelRestartPopup>(static () => GameEvent.LevelFailedRestart.Raise(EventTiming.Queued));
    }
}
