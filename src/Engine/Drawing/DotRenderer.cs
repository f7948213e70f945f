using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>Thousands of round dots in one go. Each has a place, a size factor and a colour of its own.</summary>
public sealed class DotRenderer : Renderer
{
    const int MostParts = 64;

    /// <summary>Diameter at size factor 1.</summary>
    public float dotSize = 1;
    Dot[] _dots = [];
    RectangleF _box;

    readonly record struct Dot(Vector2 Place, float Scale, Color Color);

    public int Count { get; private set; }

    public override RectangleF Bounds => _box;

    /// <summary>Makes room for this many dots, all of size 0.</summary>
    public void Reset(int count)
    {
        if (count > _dots.Length)
            _dots = new Dot[count];
        Array.Clear(_dots);
        Count = count;
        _box = default;
        Changed();
    }

    /// <remarks>A few dots that change cost only their own places in a kept image.</remarks>
    public void Set(int index, Vector2 place, float scale, Color color)
    {
        var dot = new Dot(place, scale, color);
        if (_dots[index] == dot)
            return;
        var before = AreaOf(_dots[index]);
        _dots[index] = dot;
        var area = AreaOf(dot);
        if (scale > 0)
            _box = _box.IsEmpty ? area : RectangleF.Union(_box, area);
        NotePart(before.IsEmpty ? area : area.IsEmpty ? before : RectangleF.Union(before, area));
    }

    private protected override void Paint(in Brush brush, in Matrix3x2 toPixels, float pixelsPerUnit, RectangleF sight)
    {
        var shade = Shade;
        var atlas = brush.Dots;
        float reach = dotSize * pixelsPerUnit;
        atlas.Begin(reach);
        foreach (var dot in _dots.AsSpan(0, Count))
        {
            if (dot.Scale > 0 && AreaOf(dot).IntersectsWith(sight))
                atlas.Add(Vector2.Transform(dot.Place, toPixels), reach * dot.Scale, dot.Color * shade);
        }
        brush.Flush();
        atlas.Flush(brush.Canvas);
    }

    void NotePart(RectangleF part)
    {
        Node?.stage.Invalidate();
        if (part.IsEmpty || Damage.Count > MostParts)
            return;
        Damage.Add(part);
        if (Damage.Count > MostParts)
            Changed();
    }

    RectangleF AreaOf(in Dot dot)
    {
        float reach = dotSize * dot.Scale / 2;
        return new RectangleF(dot.Place.X - reach, dot.Place.Y - reach, 2 * reach, 2 * reach);
    }
}
