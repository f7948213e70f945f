using System.Drawing;
using SkiaSharp;

namespace Engine;

/// <summary>What a drawn thing needs to know of the picture it is painted into.</summary>
/// <param name="PixelsPerUnit">How many pixels of the window one unit of the thing's own space covers.</param>
public readonly record struct DrawState(SKCanvas Canvas, float PixelsPerUnit);

/// <summary>
/// Anything that a camera can show. Things are painted by camera, sorting layer, sorting order and place in the scene,
/// and hit in reverse.
/// </summary>
public abstract class Drawn : Component
{
    /// <summary>What the thing may cover, in its node's own space. Things out of sight are not painted.</summary>
    public abstract RectangleF Bounds { get; }

    internal abstract (int Layer, int Order) Sorting { get; }

    /// <summary>The only camera that shows the thing, whatever its render layer; null leaves it to the layers.</summary>
    internal virtual Camera? OnlyCamera => null;

    /// <summary>Paints in the node's own space, y up.</summary>
    protected internal abstract void Draw(in DrawState state);

    /// <summary>Tells that the look has changed; the next frame gets a new picture.</summary>
    protected void Changed() => Node?.stage.Painter.Changed(this);
}

/// <summary>Something drawn in the world rather than on a canvas.</summary>
public abstract class Renderer : Drawn
{
    [Optional] public string sortingLayer = SortingLayers.Default;
    public int sortingOrder;

    /// <summary>Multiplies the material's colour, for this renderer alone.</summary>
    public Color color = Color.White;

    /// <summary>The shared material; null draws with the colour alone.</summary>
    [Optional] public Material? material;

    public Color Color { get => color; set => throw new NotImplementedException(); }

    public Material? Material { get => material; set => throw new NotImplementedException(); }

    public int SortingOrder { get => sortingOrder; set => throw new NotImplementedException(); }

    /// <summary>Whether a <see cref="KeptLayer"/> above may keep it in its image. Switch it off while the thing changes every frame.</summary>
    public bool IsStill { get; set; }

    internal override (int Layer, int Order) Sorting => (SortingLayers.IndexOf(sortingLayer), sortingOrder);
}

/// <summary>
/// Keeps the picture of all still renderers below its node as an image somewhat larger than the view. Panning moves the
/// image, zooming scales it until it rests, a change redraws only the rectangle it touches. Live renderers come on top.
/// </summary>
public sealed class KeptLayer : Component;

/// <summary>A look that many renderers share: changing its colour changes them all.</summary>
public sealed class Material(string name, Color color)
{
    public string Name { get; set; } = name;

    public Color Color { get; set; } = color;

    public Material Clone(string name) => new(name, Color);
}

/// <summary>A round-ended line through points, smooth where they are dense. Fewer than two points draw nothing.</summary>
public sealed class LineRenderer : Renderer
{
    public float width = 1;

    /// <summary>Flat instead of round ends.</summary>
    public bool flatEnds;

    public float Width { get => width; set => throw new NotImplementedException(); }

    public int Count => throw new NotImplementedException();

    public override RectangleF Bounds => throw new NotImplementedException();

    /// <summary>Takes a copy of the points, in the node's own space. Allocates only when there are more than ever before.</summary>
    public void SetPoints(ReadOnlySpan<System.Numerics.Vector2> points) => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}

/// <summary>Draws a filled outline, such as an arrow's head.</summary>
public sealed class MeshRenderer : Renderer
{
    public Shape shape = null!;

    public override RectangleF Bounds => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}

/// <summary>A closed outline, filled and rounded by a stroke. In templates: "0 -0.43, 0.26 0.07, -0.26 0.07 / 0.14".</summary>
public sealed class Shape
{
    public static Shape Parse(string text) => throw new NotImplementedException();
}

/// <summary>Draws a sprite in the world, its centre on the node.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Optional] public Sprite? sprite;

    /// <summary>Width and height in units; the sprite's own size when 0.</summary>
    public System.Numerics.Vector2 size;

    public Sprite? Sprite { get => sprite; set => throw new NotImplementedException(); }

    public override RectangleF Bounds => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}

/// <summary>Thousands of round dots in one go. Each has a place, a size factor and a colour of its own.</summary>
public sealed class DotRenderer : Renderer
{
    /// <summary>Diameter at size factor 1.</summary>
    public float dotSize = 1;

    public int Count => throw new NotImplementedException();

    public override RectangleF Bounds => throw new NotImplementedException();

    /// <summary>Makes room for this many dots, all of size 0.</summary>
    public void Reset(int count) => throw new NotImplementedException();

    public void Set(int index, System.Numerics.Vector2 place, float scale, Color color) => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}
