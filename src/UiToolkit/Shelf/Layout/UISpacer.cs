using Engine;

namespace Pelko.UI;

/// <summary>A gap between the children of a row or column.</summary>
public sealed class UISpacer : Component
{
    public float _preferredWidth = 100;
    public float _preferredHeight;

    /// <summary>Leaves no gap.</summary>
    public bool _ignoreLayout;

    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Apply(_preferredWidth = value, _preferredHeight);
    }

    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Apply(_preferredWidth, _preferredHeight = value);
    }

    protected override void OnEnable()
    {
        if (_ignoreLayout)
            Node.GetOrAddComponent<LayoutElement>().ignored = true;
        Apply(_preferredWidth, _preferredHeight);
    }

    void Apply(float width, float height) => Node.Rect!.SetSize(width, height);
}
