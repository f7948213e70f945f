namespace Engine;

/// <summary>Has a say in how large its rectangle is, or where those of its children lie. After changing fields in code call <see cref="Rect.Rebuild"/>.</summary>
public abstract class LayoutPart : Component
{
    protected internal override void OnEnable() => Node.Rect?.Rebuild();

    protected internal override void OnDisable() => Node.Rect?.Rebuild();

    internal override void Switched()
    {
        base.Switched();
        Node?.Rect?.Rebuild();
    }
}
