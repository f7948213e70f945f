using Engine;
using TQ;

namespace QXGame;

/// <summary>
/// The banner that announces a hard level. Opened with its <see cref="LevelDifficultyEffectPopupParams"/>. Play goes on around it, but no
/// arrow costs a life there.
/// </summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/LevelDifficultyEffectPopup")]
public sealed class LevelDifficultyEffectPopup : EffectPopup
{
    public const float _default_show_duration = 2.5f;

    [At("root/safeArea/triangles/img_tranle1")] Image img_tranle1 = null!;
    [At("root/safeArea/triangles/img_tranle2")] Image img_tranle2 = null!;
    [At("root/safeArea/triangles/img_tranle3")] Image img_tranle3 = null!;
    [At("root/safeArea/img_label")] Image img_label = null!;
    [At("root/safeArea/band/seams")] Node _seams = null!;
    CancellationTokenSource? _close;

    /// <summary>A page over the banner ends it: it would start anew when it is uncovered.</summary>
    protected override void Hide()
    {
        Root!.Active = false;
        base.Hide();
    }

    protected override void Play()
    {
        if (_args is [LevelDifficultyEffectPopupParams look, ..])
            Apply(look);
        Root!.Active = true;
        _close?.Cancel();
        _close = new CancellationTokenSource();
        Utility.Timer.SetTimeout((int)MathF.Round(_default_show_duration * 1000), static () => App.UI.Close<LevelDifficultyEffectPopup>(), _close.Token);
    }

    protected override void OnExit()
    {
        _close?.Cancel();
        base.OnExit();
    }

    void Apply(LevelDifficultyEffectPopupParams look)
    {
        img_label.Sprite = look.contextSprite;
        UIUtil.SwitchSpriteByLanguage(img_label, look.contextSpritePath);
        foreach (var image in (Image[])[img_tranle1, img_tranle2, img_tranle3, img_label])
            image.Color = look.arrowColor;
        foreach (var seam in _seams.GetAll<Image>())
            seam.Color = look.arrowColor with { A = 0.5f };
    }
}
