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

    /// <summary>Fades the button on its way: a wide window goes on where the screen ends, and would show it cut off there.</summary>
    [At(Area + "rect_bottom/btn_hint")] CanvasGroup cg_hint = null!;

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
        PlaceHint(hintParam.targetX, 1);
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
                .Join(cg_hint.FadeTo(0, time.hintOutDuration).Ease(Ease.OutQuad))
                .OnComplete(() => btn_hint.Node.Active = false);
            return;
        }
        PlaceHint(hintParam.disappearX, 0);
        btn_hint.Node.Active = true;
        _hintTween = new Sequence(btn_hint)
            .Append(MoveHint(hintParam.elasticX, time.hintOutDuration).Ease(Ease.OutCubic))
            .Join(cg_hint.FadeTo(1, time.hintOutDuration).Ease(Ease.InQuad))
            .Append(MoveHint(hintParam.targetX, time.hintElasticDuration).Ease(Ease.OutQuad));
    }

    void PlaceHint(float x, float alpha)
    {
        var rect = btn_hint.Node.Rect!;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = x };
        cg_hint.Alpha = alpha;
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
