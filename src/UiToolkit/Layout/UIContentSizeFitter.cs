using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>Sets limits to the <see cref="ContentSize"/> of its node, and tells when the size has changed.</summary>
public sealed class UIContentSizeFitter : Component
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
        Get<ContentSize>()!.most = new Vector2(maxWidth, maxHeight);
        Node.Rect!.Rebuild();
        _lastSize = Size;
    }

    protected override void OnLateUpdate()
    {
        if (Size == _lastSize)
            return;
        _lastSize = Size;
        OnSizeChanged?.Invoke(_lastSize.X, _lastSize.Y);
    }
}
