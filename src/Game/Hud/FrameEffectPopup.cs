using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// A frame that flashes round the screen, above the advertisement strip, with a word that pops up. Opened with its
/// <see cref="FrameEffectPopupParams"/>.
/// </summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/FrameEffectPopup")]
public sealed class FrameEffectPopup : EffectPopup
{
    const float _default_show_duration = 1;

    [At("root/img_bg")] Image img_bg = null!;
    [At("root/safeArea/txt_tip")] Text txt_tip = null!;

    protected override void Play()
    {
        float seconds = _default_show_duration;
        if (_args is [FrameEffectPopupParams look, ..])
        {
            Apply(look);
            seconds = look.showDuration;
        }
        img_bg.Node.Rect!.OffsetMin = new(0, QxAdsManager.Instance.HasBanner ? UIUtil.GetStripHeight(Get<Canvas>()!) : 0);
        Flash(seconds);
        PopCaption();
    }

    void Apply(FrameEffectPopupParams look)
    {
        txt_tip.Node.Active = look.context.Length > 0;
        txt_tip.Value = App.Language.Translate(look.context);
        txt_tip.Color = look.fontColor;
        if (look.mask is null)
            return;
        img_bg.Sprite = look.mask;
        foreach (var image in img_bg.Node.GetAll<Image>())
            image.Color = look.maskColor;
    }

    void Flash(float seconds)
    {
        var group = Root!.GetOrAddComponent<CanvasGroup>();
        Tween.KillAll(group);
        group.Alpha = 0;
        new Sequence(group)
            .Append(group.FadeTo(1, seconds / 2))
            .Append(group.FadeTo(0, seconds / 2))
            .OnComplete(static () => App.UI.Close<FrameEffectPopup>());
    }

    void PopCaption()
    {
        var caption = txt_tip.Node;
        Tween.KillAll(caption);
        caption.LocalScale = new(0);
        new Sequence(caption)
            .Append(caption.ScaleTo(1.25f, 0.18f).Ease(Ease.OutCubic))
            .Append(caption.ScaleTo(0.95f, 0.08f).Ease(Ease.InQuad))
            .Append(caption.ScaleTo(1, 0.12f).Ease(Ease.OutBack))
            .Wait(0.8f)
            .Append(caption.ScaleTo(1.15f, 0.08f).Ease(Ease.OutQuad))
            .Append(caption.ScaleTo(0, 0.22f).Ease(Ease.InBack));
    }
}
