using System.Numerics;

namespace Engine;

/// <summary>Something visible on a canvas, in the rectangle of its node.</summary>
public abstract class Graphic : Drawn
{
    public Color color = Color.White;

    /// <summary>Whether touches stop here instead of reaching what lies below.</summary>
    public bool takesTouches = true;

    public Color Color { get => color; set => throw new NotImplementedException(); }

    public override System.Drawing.RectangleF Bounds => Node.Rect?.Area ?? default;

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}

public enum ImageKind
{
    /// <summary>Fills the rectangle.</summary>
    Simple,

    /// <summary>Keeps the sprite's borders unstretched.</summary>
    Sliced,

    /// <summary>Shows a slice from the top clockwise, as large as the fill.</summary>
    Radial,
}

/// <summary>Shows a sprite, or a plain rectangle without one. The colour multiplies it.</summary>
public sealed class Image : Graphic
{
    [Optional] public Sprite? sprite;
    public ImageKind kind;

    /// <summary>The visible part of a radial image, from 0 to 1.</summary>
    public float fill = 1;

    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    public bool keepsAspect;

    public Sprite? Sprite { get => sprite; set => throw new NotImplementedException(); }

    public float Fill { get => fill; set => throw new NotImplementedException(); }

    /// <summary>Makes the rectangle as large as the sprite was drawn.</summary>
    public void SetNativeSize() => throw new NotImplementedException();
}

/// <summary>Takes touches and draws nothing.</summary>
public sealed class EmptyImage : Graphic;

/// <summary>Shows a picture that was made at run time.</summary>
public sealed class RawImage : Graphic
{
    [Optional] public Texture? texture;

    public Texture? Texture { get => texture; set => throw new NotImplementedException(); }
}

public enum TextAlign
{
    TopLeft, Top, TopRight,
    Left, Middle, Right,
    BottomLeft, Bottom, BottomRight,
}

public enum FontWeight
{
    Regular = 400,
    Medium = 500,
    Bold = 700,
    Black = 900,
}

/// <summary>
/// Writes text in its rectangle; vertical middle centres the capitals. Markup: &lt;color=#RRGGBB&gt;...&lt;/color&gt;.
/// Right-to-left scripts are shaped and ordered as they are read.
/// </summary>
public sealed class Text : Graphic
{
    [Optional] public string text = "";

    /// <summary>A translation key; when set, the text follows the chosen language.</summary>
    [Optional] public string term = "";
    public float size = 42;
    public FontWeight weight = FontWeight.Regular;
    public TextAlign align = TextAlign.Middle;
    public float letterSpacing;

    /// <summary>Line distance as a part of the font's own.</summary>
    public float lineSpacing = 1;
    public bool wraps = true;

    /// <summary>When above 0, the text shrinks down to this size so that it fits.</summary>
    public float leastSize;
    public float outline;
    public Color outlineColor = Color.Black;

    /// <summary>Setting it drops the term.</summary>
    public string Value { get => text; set => throw new NotImplementedException(); }

    public string Term { get => term; set => throw new NotImplementedException(); }

    /// <summary>The size that the text takes when nothing limits its width.</summary>
    public Vector2 PreferredSize => throw new NotImplementedException();
}

/// <summary>A shadow under the graphic of the same node; several may lie on one node.</summary>
public sealed class Shadow : Component
{
    public Color color = Color.Black;
    public Vector2 distance = new(0, -4);
    public float blur;
}

/// <summary>Shows what lies below it only inside its own rectangle.</summary>
public sealed class Mask : Component
{
    public float radius;
}
