using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A round-ended line through points, smooth where they are dense. Fewer than two points draw nothing.</summary>
public sealed class LineRenderer : Renderer
{
    static readonly SKPaint paint = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round };

    public float width = 1;

    /// <summary>Flat instead of round ends.</summary>
    public bool flatEnds;
    Vector2[] points = [];
    RectangleF box;

    public float Width
    {
        get => width;
        set
        {
            if (width == value)
                return;
            width = value;
            Changed();
        }
    }

    public int Count { get; private set; }

    public ReadOnlySpan<Vector2> Points => points.AsSpan(0, Count);

    public override RectangleF Bounds => Count < 2 ? default : RectangleF.Inflate(box, width / 2, width / 2);

    /// <summary>Takes a copy of the points, in the node's own space. Allocates only when there are more than ever before.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.Length > this.points.Length)
            this.points = new Vector2[(int)BitOperations.RoundUpToPowerOf2((uint)points.Length)];
        points.CopyTo(this.points);
        Count = points.Length;
        Measure();
        Changed();
    }

    protected internal override void Draw(in DrawState state)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0].X, points[0].Y);
        foreach (var point in points.AsSpan(1, Count - 1))
            builder.LineTo(point.X, point.Y);
        using var path = builder.Detach();
        paint.Color = Shade.ToSkia();
        paint.StrokeWidth = width;
        paint.StrokeCap = flatEnds ? SKStrokeCap.Butt : SKStrokeCap.Round;
        state.Canvas.DrawPath(path, paint);
    }

    void Measure()
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var point in Points)
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        box = new RectangleF(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
