using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Collects the triangles of many lines and shapes, in pixels, and draws them in one go. Edges fade out over one pixel, which
/// is as smooth as Skia's own and a fraction of the work for hundreds of arrows.
/// </summary>
sealed class SoftMesh
{
    const int MostVertices = ushort.MaxValue;
    const float ShortestStep = 2.8f;
    const float SharpTurn = 0.6f;

    static readonly SKPaint _paint = new() { Color = SKColors.White };

    readonly ArrayRooms<SKPoint> _pointRooms = new();
    readonly ArrayRooms<SKColor> _colorRooms = new();
    readonly ArrayRooms<ushort> _indexRooms = new();
    readonly SKPoint[] _points = new SKPoint[MostVertices];
    readonly SKColor[] _colors = new SKColor[MostVertices];
    ushort[] _indices = new ushort[MostVertices];
    Vector2[] _way = new Vector2[256];
    int _vertexCount, _indexCount;
    SKColor _color, _edge;
    float _inner, _outer;

    /// <summary>Adds a line through points that the matrix maps to pixels. Sharp corners are rounded.</summary>
    public void AddLine(SKCanvas canvas, ReadOnlySpan<Vector2> line, in Matrix3x2 toPixels, float width, bool flatEnds, Color color)
    {
        int count = Thin(line, toPixels);
        if (count < 2)
            return;
        MakeRoom(canvas, count * 4 + 256);
        SetPen(width / 2, color);
        var direction = Vector2.Normalize(_way[1] - _way[0]);
        Begin(_way[0], direction, flatEnds);
        for (int i = 1; i < count - 1; i++)
        {
            var next = Vector2.Normalize(_way[i + 1] - _way[i]);
            if (Vector2.Dot(direction, next) < SharpTurn)
            {
                End(_way[i], direction, false);
                MakeRoom(canvas, (count - i) * 4 + 256);
                Begin(_way[i], next, false);
            }
            else
            {
                var middle = Vector2.Normalize(direction + next);
                Section(_way[i], Left(middle) / Vector2.Dot(middle, next), true);
                Join();
            }
            direction = next;
        }
        End(_way[count - 1], direction, flatEnds);
    }

    /// <summary>Adds a convex shape with rounded corners.</summary>
    public void AddShape(SKCanvas canvas, Shape shape, in Matrix3x2 toPixels, float pixelsPerUnit, Color color)
    {
        MakeRoom(canvas, shape.Corners.Length * 32);
        // A shape without a stroke has full colour up to its edge all the same, so that neighbours join without a seam.
        SetPen(MathF.Max(shape.Stroke / 2 * pixelsPerUnit, 0.5f), color);
        int count = shape.Corners.Length;
        float area = 0;
        for (int i = 0; i < count; i++)
        {
            _way[i] = Vector2.Transform(shape.Corners[i], toPixels);
            if (i > 0)
                area += Cross(_way[i - 1] - _way[0], _way[i] - _way[0]);
        }
        int first = _vertexCount;
        for (int i = 0; i < count; i++)
        {
            int corner = area > 0 ? i : count - 1 - i, step = area > 0 ? 1 : count - 1;
            Vector2 here = _way[corner], before = _way[(corner + count - step) % count], after = _way[(corner + step) % count];
            Arc(here, -Left(Vector2.Normalize(here - before)), -Left(Vector2.Normalize(after - here)));
        }
        Ring(first, _vertexCount, true);
    }

    /// <summary>Draws what was collected. Nothing else may be drawn on the canvas before that.</summary>
    public void Flush(SKCanvas canvas)
    {
        if (_indexCount == 0)
            return;
        var somePoints = _pointRooms.Fill(_points.AsSpan(0, _vertexCount));
        var someColors = _colorRooms.Fill(_colors.AsSpan(0, _vertexCount));
        var someIndices = _indexRooms.Fill(_indices.AsSpan(0, _indexCount));
        using (var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, somePoints, null, someColors, someIndices))
            canvas.DrawVertices(vertices, SKBlendMode.Modulate, _paint);
        _vertexCount = _indexCount = 0;
    }

    /// <summary>Maps the points and leaves out those closer together than can be seen.</summary>
    int Thin(ReadOnlySpan<Vector2> line, in Matrix3x2 toPixels)
    {
        if (_way.Length < line.Length)
            _way = new Vector2[line.Length * 2];
        int count = 0;
        for (int i = 0; i < line.Length; i++)
        {
            var place = Vector2.Transform(line[i], toPixels);
            float distance = count == 0 ? float.MaxValue : Vector2.DistanceSquared(place, _way[count - 1]);
            if (distance >= ShortestStep * ShortestStep)
                _way[count++] = place;
            else if (i == line.Length - 1 && distance > 1e-4f)
                _way[count > 1 ? count - 1 : count++] = place;
        }
        return count;
    }

    void SetPen(float half, Color color)
    {
        _color = color.WithAlpha(color.A * MathF.Min(2 * half, 1)).ToSkia();
        _edge = _color.WithAlpha(0);
        _inner = MathF.Max(half - 0.5f, 0);
        _outer = MathF.Max(half, 0.5f) + 0.5f;
    }

    void Begin(Vector2 place, Vector2 direction, bool flat)
    {
        var side = Left(direction);
        if (flat)
        {
            Section(place - direction / 2, side, false);
            Section(place + direction / 2, side, true);
            Join();
            return;
        }
        int first = _vertexCount;
        Arc(place, side, -direction);
        Arc(place, -direction, -side);
        Ring(first, _vertexCount, false);
        Section(place, side, true);
    }

    void End(Vector2 place, Vector2 direction, bool flat)
    {
        var side = Left(direction);
        if (flat)
        {
            Section(place - direction / 2, side, true);
            Join();
            Section(place + direction / 2, side, false);
            Join();
            return;
        }
        Section(place, side, true);
        Join();
        int first = _vertexCount;
        Arc(place, -side, direction);
        Arc(place, direction, side);
        Ring(first, _vertexCount, false);
    }

    /// <summary>Pairs of an inner and an outer vertex on the shorter arc between two directions.</summary>
    void Arc(Vector2 centre, Vector2 from, Vector2 to)
    {
        float angle = MathF.Atan2(Cross(from, to), Vector2.Dot(from, to));
        int steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(_outer) * MathF.Abs(angle) * 0.7f), 1, 12);
        var (sin, cos) = MathF.SinCos(angle / steps);
        for (int i = 0; i <= steps; i++)
        {
            Add(centre + from * _inner, _color);
            Add(centre + from * _outer, _edge);
            from = new Vector2(from.X * cos - from.Y * sin, from.X * sin + from.Y * cos);
        }
    }

    /// <summary>Fills the inner vertices of some pairs and fades to the outer ones.</summary>
    void Ring(int first, int end, bool closed)
    {
        for (int i = first + 2; i < end; i += 2)
        {
            Quad(i - 2, i - 1, i, i + 1);
            if (i > first + 2)
                Triangle(first, i - 2, i);
        }
        if (closed)
            Quad(end - 2, end - 1, first, first + 1);
    }

    /// <summary>Four vertices across the line; an open one has no colour at all.</summary>
    void Section(Vector2 place, Vector2 side, bool full)
    {
        var shade = full ? _color : _edge;
        Add(place + side * _outer, _edge);
        Add(place + side * _inner, shade);
        Add(place - side * _inner, shade);
        Add(place - side * _outer, _edge);
    }

    /// <summary>Fills between the last two sections.</summary>
    void Join()
    {
        int last = _vertexCount - 4, before = last - 4;
        Quad(before, before + 1, last, last + 1);
        Quad(before + 1, before + 2, last + 1, last + 2);
        Quad(before + 2, before + 3, last + 2, last + 3);
    }

    void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(b, c, d);
    }

    void Triangle(int a, int b, int c)
    {
        if (_indexCount + 3 > _indices.Length)
            Array.Resize(ref _indices, _indices.Length * 2);
        _indices[_indexCount] = (ushort)a;
        _indices[_indexCount + 1] = (ushort)b;
        _indices[_indexCount + 2] = (ushort)c;
        _indexCount += 3;
    }

    void Add(Vector2 place, SKColor shade)
    {
        _points[_vertexCount] = new SKPoint(place.X, place.Y);
        _colors[_vertexCount++] = shade;
    }

    void MakeRoom(SKCanvas canvas, int vertices)
    {
        if (_vertexCount + vertices > MostVertices)
            Flush(canvas);
    }

    static Vector2 Left(Vector2 direction) => new(-direction.Y, direction.X);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
