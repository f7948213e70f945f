using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Makes a button smaller while it is pressed, in place of any other effect.</summary>
public abstract class PressEffect : Component, IPointerDown, IPointerUp
{
    public const float DefaultScale = 0.96f;

    /// <summary>Size factor while pressed, from 0.1 to 2.</summary>
    public float pressScale = DefaultScale;

    bool _isPressed;

    /// <summary>What changes its size; null for nothing.</summary>
    protected abstract Node? Target { get; }

    public void SetPressScale(float scale) => pressScale = Math.Clamp(scale, 0.1f, 2);

    public float GetPressScale() => pressScale;

    public void OnPointerDown(PointerEvent e) => Press(true);

    public void OnPointerUp(PointerEvent e) => Press(false);

    /// <summary>A button that is hidden under the finger never hears that it was let go.</summary>
    protected override void OnDisable()
    {
        if (_isPressed)
            Press(false);
    }

    void Press(bool isPressed)
    {
        _isPressed = isPressed;
        if (Target is { } target)
            target.LocalScale = new Vector2(isPressed ? pressScale : 1);
    }
}

/// <summary>Makes the whole node smaller.</summary>
public sealed class UIButtonClickScaleEffect : PressEffect
{
    protected override Node Target => Node;
}

/// <summary>Makes the child named "inner" smaller, so that the part that takes touches keeps its size.</summary>
public sealed class UIButtonClickScaleInnerEffect : PressEffect
{
    protected override Node? Target => Node.Find("inner");
}
