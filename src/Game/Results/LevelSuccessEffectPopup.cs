using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>"Well done", without coins. It goes by itself or at a touch, and the next level follows.</summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/LevelSuccessEffectPopup")]
public sealed class LevelSuccessEffectPopup : PlayView
{
    const float ButtonCooldown = 0.5f;

    [At("root/img_bg")] Image img_bg = null!;
    [At("root/img_welldone")] Image img_welldone = null!;
    [At("root/btn_close")] Button btn_close = null!;
    CanvasGroup _maskGroup = null!;
    CancellationTokenSource? _autoCloseToken;
    bool _isClosing;

    protected override void OnEnter()
    {
        base.OnEnter();
        var setting = GlobalSettings.Instance.UISetting.levelSuccess;
        UIUtil.AddSafeListener(btn_close, Close, ButtonCooldown);
        UIUtil.SwitchSpriteByLanguage(img_welldone, "img_WellDone");
        _maskGroup = img_bg.GetOrAddComponent<CanvasGroup>();
        _maskGroup.Alpha = 0;
        _maskGroup.FadeTo(1, setting.bgFadeDuration);
        UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.levelSuccessAudioPath);
        VibrationKit.Success();
        _autoCloseToken = new CancellationTokenSource();
        Utility.Timer.SetTimeout((int)MathF.Round(setting.autoClose * 1000), Close, _autoCloseToken.Token);
    }

    protected override void OnExit()
    {
        _autoCloseToken?.Cancel();
        base.OnExit();
    }

    void Close()
    {
        if (_isClosing)
            return;
        _isClosing = true;
        _autoCloseToken?.Cancel();
        SettleStep.Run(this, QxAdsManager.MainScene);
    }
}
