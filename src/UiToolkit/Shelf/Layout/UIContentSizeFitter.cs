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
        var (content, most) = (Get<ContentSize>()!, new Vector2(maxWidth, maxHeight));
        if (content.most == most)
            return;
        content.most = most;
        Node.Rect!.Rebuild();
    }
}
