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

    static readonly SKPaint paint = new() { Color = SKColors.White };

    readonly ArrayRooms<SKPoint> pointRooms = new();
    readonly ArrayRooms<SKColor> colorRooms = new();
    readonly ArrayRooms<ushort> indexRooms = new();
    readonly SKPoint[] points = new SKPoint[MostVertices];
    readonly SKColor[] colors = new SKColor[MostVertices];
    ushort[] indices = new ushort[MostVertices];
    Vector2[] way = new Vector2[256];
    int vertexCount, indexCount;
    SKColor color, edge;
    float inner, outer;

    /// <summary>Adds a line through points that the matrix maps to pixels. Sharp corners are rounded.</summary>
    public void AddLine(SKCanvas canvas, ReadOnlySpan<Vector2> line, in Matrix3x2 toPixels, float width, bool flatEnds, Color color)
    {
        int count = Thin(line, toPixels);
        if (count < 2)
            return;
        MakeRoom(canvas, count * 4 + 256);
        SetPen(width / 2, color);
        var direction = Vector2.Normalize(way[1] - way[0]);
        Begin(way[0], direction, flatEnds);
        for (int i = 1; i < count - 1; i++)
        {
            var next = Vector2.Normalize(way[i + 1] - way[i]);
            if (Vector2.Dot(direction, next) < SharpTurn)
            {
                End(way[i], direction, false);
                MakeRoom(canvas, (count - i) * 4 + 256);
                Begin(way[i], next, false);
            }
            else
            {
                var middle = Vector2.Normalize(direction + next);
                Section(way[i], Left(middle) / Vector2.Dot(middle, next), true);
                Join();
            }
            direction = next;
        }
        End(way[count - 1], direction, flatEnds);
    }

    /// <summary>Adds a convex shape with rounded corners.</summary>
    public void AddShape(SKCanvas canvas, Shape shape, in Matrix3x2 toPixels, float pixelsPerUnit, Color color)
    {
        MakeRoom(canvas, shape.Corners.Length * 32);
        SetPen(shape.Stroke / 2 * pixelsPerUnit, color);
        int count = shape.Corners.Length;
        float area = 0;
        for (int i = 0; i < count; i++)
        {
            way[i] = Vector2.Transform(shape.Corners[i], toPixels);
            if (i > 0)
                area += Cross(way[i - 1] - way[0], way[i] - way[0]);
        }
        int first = vertexCount;
        for (int i = 0; i < count; i++)
        {
            int corner = area > 0 ? i : count - 1 - i, step = area > 0 ? 1 : count - 1;
            Vector2 here = way[corner], before = way[(corner + count - step) % count], after = way[(corner + step) % count];
            Arc(here, -Left(Vector2.Normalize(here - before)), -Left(Vector2.Normalize(after - here)));
        }
        Ring(first, vertexCount, true);
    }

    /// <summary>Draws what was collected. Nothing else may be drawn on the canvas before that.</summary>
    public void Flush(SKCanvas canvas)
    {
        if (indexCount == 0)
            return;
        var somePoints = pointRooms.Fill(points.AsSpan(0, vertexCount));
        var someColors = colorRooms.Fill(colors.AsSpan(0, vertexCount));
        var someIndices = indexRooms.Fill(indices.AsSpan(0, indexCount));
        using (var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, somePoints, null, someColors, someIndices))
            canvas.DrawVertices(vertices, SKBlendMode.Modulate, paint);
        vertexCount = indexCount = 0;
    }

    /// <summary>Maps the points and leaves out those closer together than can be seen.</summary>
    int Thin(ReadOnlySpan<Vector2> line, in Matrix3x2 toPixels)
    {
        if (way.Length < line.Length)
            way = new Vector2[line.Length * 2];
        int count = 0;
        for (int i = 0; i < line.Length; i++)
        {
            var place = Vector2.Transform(line[i], toPixels);
            float distance = count == 0 ? float.MaxValue : Vector2.DistanceSquared(place, way[count - 1]);
            if (distance >= ShortestStep * ShortestStep)
                way[count++] = place;
            else if (i == line.Length - 1 && distance > 1e-4f)
                way[count > 1 ? count - 1 : count++] = place;
        }
        return count;
    }

    void SetPen(float half, Color color)
    {
        this.color = color.WithAlpha(color.A * MathF.Min(2 * half, 1)).ToSkia();
        edge = this.color.WithAlpha(0);
        inner = MathF.Max(half - 0.5f, 0);
        outer = MathF.Max(half, 0.5f) + 0.5f;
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
        int first = vertexCount;
        Arc(place, side, -direction);
        Arc(place, -direction, -side);
        Ring(first, vertexCount, false);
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
        int first = vertexCount;
        Arc(place, -side, direction);
        Arc(place, direction, side);
        Ring(first, vertexCount, false);
    }

    /// <summary>Pairs of an inner and an outer vertex on the shorter arc between two directions.</summary>
    void Arc(Vector2 centre, Vector2 from, Vector2 to)
    {
        float angle = MathF.Atan2(Cross(from, to), Vector2.Dot(from, to));
        int steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(outer) * MathF.Abs(angle) * 0.7f), 1, 12);
        var (sin, cos) = MathF.SinCos(angle / steps);
        for (int i = 0; i <= steps; i++)
        {
            Add(centre + from * inner, color);
            Add(centre + from * outer, edge);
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
        var shade = full ? color : edge;
        Add(place + side * outer, edge);
        Add(place + side * inner, shade);
        Add(place - side * inner, shade);
        Add(place - side * outer, edge);
    }

    /// <summary>Fills between the last two sections.</summary>
    void Join()
    {
        int last = vertexCount - 4, before = last - 4;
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
        if (indexCount + 3 > indices.Length)
            Array.Resize(ref indices, indices.Length * 2);
        indices[indexCount] = (ushort)a;
        indices[indexCount + 1] = (ushort)b;
        indices[indexCount + 2] = (ushort)c;
        indexCount += 3;
    }

    void Add(Vector2 place, SKColor shade)
    {
        points[vertexCount] = new SKPoint(place.X, place.Y);
        colors[vertexCount++] = shade;
    }

    void MakeRoom(SKCanvas canvas, int vertices)
    {
        if (vertexCount + vertices > MostVertices)
            Flush(canvas);
    }

    static Vector2 Left(Vector2 direction) => new(-direction.Y, direction.X);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
