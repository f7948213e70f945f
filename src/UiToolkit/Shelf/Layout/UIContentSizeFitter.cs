using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>A <see cref="ContentSize"/> with limits, which tells when the size has changed.</summary>
public sealed class UIContentSizeFitter : ContentSize
{
    /// <summary>0 for no limit.</summary>
    public float maxWidth;

    /// <inheritdoc cref="maxWidth"/>
    public float maxHeight;

    Vector2 _lastSize;

    /// <summary>Hears the new width and height, in the frame that changed them.</summary>
    public event Action<float, float>? OnSizeChanged;

    Vector2 Size => new(Node.Rect!.Width, Node.Rect.Height);

    protected override void OnWake()
    {
        Limit();
        _lastSize = Size;
    }

    protected override void OnLateUpdate()
    {
        Limit();
        if (Size == _lastSize)
            return;
        _lastSize = Size;
        OnSizeChanged?.Invoke(_lastSize.X, _lastSize.Y);
    }

    void Limit()
    {
        var limits = new Vector2(maxWidth, maxHeight);
        if (most == limits)
            return;
        most = limits;
        Node.Rect!.Rebuild();
    }
}
