using Engine;
using TQ;

namespace QXGame;

/// <summary>A tap is one step. Held, it goes on step by step.</summary>
public sealed class StepButton : PressEffect, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>In seconds: until it goes on by itself, and between two steps then.</summary>
    const double Patience = 0.4, Pace = 0.08;

    PointerEvent? _press;
    double _next;
    bool _wentOn;

    public event Action? Stepped;

    protected override Node Target => Node;

    protected override void OnUpdate()
    {
        if (_press is not { IsDragging: false } || RealClock.Now < _next)
            return;
        (_next, _wentOn) = (RealClock.Now + Pace, true);
        Isolated.Raise(Stepped);
    }

    protected override void OnDisable()
    {
        _press = null;
        base.OnDisable();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        OnPointerDown(e);
        (_press, _next, _wentOn) = (e, RealClock.Now + Patience, false);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        OnPointerUp(e);
        _press = null;
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!_wentOn)
            Isolated.Raise(Stepped);
    }
}
