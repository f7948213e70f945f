using Engine;

namespace QXGame;

public sealed partial class InGameView
{
    /// <summary>Places of the hint button's middle, in canvas units from the right edge.</summary>
    public sealed class HintParam
    {
        public float disappearX;
        public float targetX;

        /// <summary>Where it turns round on its way in and out.</summary>
        public float elasticX;
    }

    bool _hintOn;
    Sequence? _hintTween;

    void OnHint(bool show, bool playAni)
    {
        show &= !QxDebugVars.SimpleUI;
        if (playAni)
        {
            if (show != _hintOn)
                SlideHint(show);
            return;
        }
        StopHint();
        _hintOn = show;
        PlaceHint(hintParam.targetX);
        btn_hint.Node.Active = show;
    }

    void SlideHint(bool show)
    {
        StopHint();
        _hintOn = show;
        var time = GlobalSettings.Instance.UISetting.hintButtonTime;
        if (!show)
        {
            _hintTween = new Sequence(btn_hint)
                .Append(MoveHint(hintParam.elasticX, time.hintElasticDuration).Ease(Ease.OutQuad))
                .Append(MoveHint(hintParam.disappearX, time.hintOutDuration).Ease(Ease.InCubic))
                .OnComplete(() => btn_hint.Node.Active = false);
            return;
        }
        PlaceHint(hintParam.disappearX);
        btn_hint.Node.Active = true;
        _hintTween = new Sequence(btn_hint)
            .Append(MoveHint(hintParam.elasticX, time.hintOutDuration).Ease(Ease.OutCubic))
            .Append(MoveHint(hintParam.targetX, time.hintElasticDuration).Ease(Ease.OutQuad));
    }

    void PlaceHint(float x)
    {
        var rect = btn_hint.Node.Rect!;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = x };
    }

    Tween MoveHint(float x, float seconds)
    {
        var rect = btn_hint.Node.Rect!;
        return rect.AnchorTo(rect.AnchoredPosition with { X = x }, seconds);
    }

    void StopHint()
    {
        _hintTween?.Kill();
        _hintTween = null;
    }
}
