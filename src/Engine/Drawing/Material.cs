namespace Engine;

/// <summary>A look that many renderers share: changing its colour changes them all.</summary>
public sealed class Material(string name, Color color)
{
    Color _color = color;

    public string Name { get; set; } = name;

    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            if (Stage.Exists)
                Stage.Current.Invalidate();
        }
    }

    public Material Clone(string name) => new(name, Color);
}
