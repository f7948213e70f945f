using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>A round-ended line through points, smooth where they are dense. Fewer than two points draw nothing.</summary>
public sealed class LineRenderer : Renderer
{
    public float width = 1;

    /// <summary>Flat instead of round ends.</summary>
    public bool flatEnds;
    Vector2[] _points = [];
    RectangleF _box;

    public float Width
    {
        get => width;
        set => SetLook(ref width, value);
    }

    public int Count { get; private set; }

    public ReadOnlySpan<Vector2> Points => _points.AsSpan(0, Count);

    public override RectangleF Bounds => Count < 2 ? default : RectangleF.Inflate(_box, width / 2, width / 2);

    /// <summary>Takes a copy of the points, in the node's own space. Allocates only when there are more than ever before.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.Length > _points.Length)
            _points = new Vector2[(int)BitOperations.RoundUpToPowerOf2((uint)points.Length)];
        points.CopyTo(_points);
        Count = points.Length;
        Measure();
        Changed();
    }

    protected internal override void OnCloned(Component original) => SetPoints(((LineRenderer)original).Points);

    private protected override void Paint(in Brush brush, in Matrix3x2 toPixels, float pixelsPerUnit, RectangleF sight) =>
        brush.Mesh.AddLine(brush.Canvas, Points, toPixels, width * pixelsPerUnit, flatEnds, Shade);

    void Measure()
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var point in Points)
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        _box = new RectangleF(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
