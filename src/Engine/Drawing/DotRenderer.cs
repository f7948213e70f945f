using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Thousands of round dots in one go. Each has a place, a size factor and a colour of its own.</summary>
public sealed class DotRenderer : Renderer
{
    static readonly SKPaint paint = new() { IsAntialias = true };

    /// <summary>Diameter at size factor 1.</summary>
    public float dotSize = 1;
    Dot[] dots = [];
    RectangleF box;

    record struct Dot(Vector2 Place, float Scale, Color Color);

    public int Count { get; private set; }

    public override RectangleF Bounds => box;

    /// <summary>Makes room for this many dots, all of size 0.</summary>
    public void Reset(int count)
    {
        if (count > dots.Length)
            dots = new Dot[count];
        Array.Clear(dots);
        Count = count;
        box = default;
        Changed();
    }

    public void Set(int index, Vector2 place, float scale, Color color)
    {
        dots[index] = new Dot(place, scale, color);
        float reach = dotSize * scale / 2;
        var area = new RectangleF(place.X - reach, place.Y - reach, 2 * reach, 2 * reach);
        box = box.IsEmpty ? area : RectangleF.Union(box, area);
        Changed();
    }

    protected internal override void Draw(in DrawState state)
    {
        var shade = Shade;
        foreach (var dot in dots.AsSpan(0, Count))
        {
            if (dot.Scale <= 0)
                continue;
            paint.Color = (dot.Color * shade).ToSkia();
            state.Canvas.DrawCircle(dot.Place.X, dot.Place.Y, dotSize * dot.Scale / 2, paint);
        }
    }
}
