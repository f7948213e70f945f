using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>Shrinks its node while it is pressed, also while the game's time stands still.</summary>
public sealed class ButtonScaleEffect : Component, IPointerDown, IPointerUp, IPointerExit
{
    /// <summary>Whatever the node's own scale.</summary>
    public float pressedScale = 0.8f;

    /// <summary>Real seconds, each way.</summary>
    public float transitionDuration = 0.05f;

    Vector2 _originalScale;
    (Vector2 From, Vector2 To, double Start)? _change;

    public void OnPointerDown(PointerEvent e) => StartScaling(new Vector2(pressedScale));

    public void OnPointerUp(PointerEvent e) => StartScaling(_originalScale);

    public void OnPointerExit(PointerEvent e) => StartScaling(_originalScale);

    protected override void OnWake() => _originalScale = Node.LocalScale;

    /// <summary>A button that is hidden under the finger never hears that it was let go.</summary>
    protected override void OnDisable() => (Node.LocalScale, _change) = (_originalScale, null);

    protected override void OnUpdate()
    {
        if (_change is not var (from, to, start))
            return;
        float part = (float)((RealClock.Now - start) / transitionDuration);
        Node.LocalScale = part < 1 ? Vector2.Lerp(from, to, part) : to;
        if (part >= 1)
            _change = null;
    }

    void StartScaling(Vector2 target) => _change = (Node.LocalScale, target, RealClock.Now);
}
