using System.Numerics;

namespace Engine;

/// <summary>Places the active children of its rectangle. Children keep their own size unless stretched.</summary>
public abstract class Layout : Component
{
    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 padding;
    public TextAlign align = TextAlign.TopLeft;
}

public sealed class RowLayout : Layout
{
    public float spacing;

    /// <summary>Gives children the full height.</summary>
    public bool stretches;

    /// <summary>Last child first.</summary>
    public bool reversed;
}

public sealed class ColumnLayout : Layout
{
    public float spacing;

    /// <summary>Gives children the full width.</summary>
    public bool stretches;
    public bool reversed;
}

public sealed class GridLayout : Layout
{
    public Vector2 cell = new(100, 100);
    public Vector2 spacing;
    public int columns = 1;
}

/// <summary>What a layout should give its node at least.</summary>
public sealed class LayoutElement : Component
{
    public Vector2 least;

    /// <summary>Left where it is by the layout above.</summary>
    public bool ignored;
}

/// <summary>Makes the rectangle as large as its text, image or layout wants, on one or both axes.</summary>
public sealed class ContentSize : Component
{
    public bool horizontal = true;
    public bool vertical = true;

    /// <summary>Added to the content's size.</summary>
    public Vector2 extra;
}

/// <summary>Keeps width / height, inside the parent's rectangle or by the own width.</summary>
public sealed class AspectRatio : Component
{
    public float ratio = 1;
    public bool fitsParent = true;

    public float Ratio { get => ratio; set => throw new NotImplementedException(); }
}
