using System.Numerics;

namespace Engine;

/// <summary>Shows a value from 0 to 1 by the width of its fill; players can drag it unless it is display only.</summary>
public sealed class Slider : Component, IPointerDown, IDrag
{
    public float value;
    public bool displayOnly;

    /// <summary>Its right anchor follows the value.</summary>
    [Optional] public Rect? fill;

    /// <summary>Both its horizontal anchors follow the value.</summary>
    [Optional] public Rect? handle;

    /// <summary>Comes after every change, also one from code.</summary>
    public event Action<float>? Changed;

    /// <summary>Clamped to 0..1.</summary>
    public float Value
    {
        get => value;
        set
        {
            float clamped = Math.Clamp(value, 0, 1);
            if (clamped == this.value)
                return;
            this.value = clamped;
            Show();
            Isolated.Raise(Changed, clamped);
        }
    }

    protected internal override void OnWake()
    {
        value = Math.Clamp(value, 0, 1);
        Show();
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => Follow(e);

    void IDrag.OnDrag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        // The handle's track, where there is one, may be narrower than the slider.
        var track = handle?.Node.Parent?.Rect ?? Node.Rect;
        if (displayOnly || track is not { Width: > 0 } || !CanvasGroup.LetsAnswer(Node))
            return;
        Value = (track.FromScreen(e.Position).X - track.Area.Left) / track.Width;
    }

    void Show()
    {
        if (fill.IsAlive())
            fill.AnchorMax = new Vector2(value, fill.AnchorMax.Y);
        if (!handle.IsAlive())
            return;
        handle.AnchorMin = new Vector2(value, handle.AnchorMin.Y);
        handle.AnchorMax = new Vector2(value, handle.AnchorMax.Y);
    }
}
