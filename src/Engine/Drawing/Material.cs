namespace Engine;

/// <summary>A look that many renderers share: changing its colour changes them all.</summary>
public sealed class Material(string name, Color color)
{
    Color color = color;

    public string Name { get; set; } = name;

    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            if (Stage.Exists)
                Stage.Current.Invalidate();
        }
    }

    public Material Clone(string name) => new(name, Color);
}
