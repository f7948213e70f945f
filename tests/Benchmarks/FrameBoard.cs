using System.Numerics;
using Engine;
using Levels;

namespace Benchmarks;

/// <summary>A board full of winding arrows over a dot in every cell, cell size 1, its middle in the world's origin.</summary>
sealed class FrameBoard
{
    static readonly Color[] _threads = [.. new[] { "#6AA5EE", "#F0DB74", "#589663", "#EFA9C6", "#A374C7", "#EC9748", "#AEE5D8", "#A9A093" }.Select(Color.Parse)];

    public static readonly Shape Head = Shape.Parse("0 0.43, 0.26 -0.07, -0.26 -0.07 / 0.14");

    readonly Vector2[] _moved = new Vector2[256];

    /// <param name="tile">Cells along each side of the square that one arrow fills.</param>
    public FrameBoard(int columns, int rows, int tile)
    {
        Columns = columns;
        Rows = rows;
        var root = new Node("board");
        root.Add<KeptLayer>();
        Dots = new Node("dots", root).Add<DotRenderer>();
        Dots.dotSize = 0.15f;
        Dots.SortingOrder = -2;
        Dots.Reset(columns * rows);
        GrowDots(1);
        for (int y = 0; y < rows / tile; y++)
        {
            for (int x = 0; x < columns / tile; x++)
                Arrows.Add(new Arrow(root, Wind(new Vector2(x * tile, y * tile) - Middle, tile), _threads[(x + 3 * y) % _threads.Length]));
        }
        Camera = new Node("camera").Add<Camera>();
        Camera.Background = Color.Parse("#30232A");
        Camera.Size = rows * 0.55f;
    }

    public int Columns { get; }

    public int Rows { get; }

    public Camera Camera { get; }

    public DotRenderer Dots { get; }

    public List<Arrow> Arrows { get; } = [];

    Vector2 Middle => new((Columns - 1) / 2f, (Rows - 1) / 2f);

    public Vector2 DotPlace(int i) => new Vector2(i % Columns, i / Columns) - Middle;

    public void GrowDots(float scale)
    {
        for (int i = 0; i < Dots.Count; i++)
            Dots.Set(i, DotPlace(i), scale, Color.Parse("#66545D"));
    }

    /// <summary>Shifts an arrow as a whole, point by point.</summary>
    public void Move(Arrow arrow, float distance)
    {
        for (int i = 0; i < arrow.Way.Length; i++)
            _moved[i] = arrow.Way[i] + arrow.Direction * distance;
        arrow.Line.SetPoints(_moved.AsSpan(0, arrow.Way.Length));
        arrow.Head.Node.LocalPosition = new Vector3(arrow.Way[^1] + arrow.Direction * distance, 0);
    }

    /// <summary>Shows a part of an arrow, counted from its tail.</summary>
    public static void Grow(Arrow arrow, float part)
    {
        int count = Math.Max((int)(arrow.Way.Length * part), 2);
        arrow.Line.SetPoints(arrow.Way.AsSpan(0, count));
        arrow.Head.Node.LocalPosition = new Vector3(arrow.Way[count - 1], 0);
    }

    static Vector2[] Wind(Vector2 corner, int tile)
    {
        List<Vector2> corners = [], way = [];
        for (int row = 0; row < tile; row++)
        {
            int from = row % 2 == 0 ? 0 : tile - 1;
            corners.Add(corner + new Vector2(from, row));
            corners.Add(corner + new Vector2(tile - 1 - from, row));
        }
        PathSmoother.SmoothPath(way, corners, 0.2f, 0.5f, 12, default);
        return [.. way];
    }
}

sealed class Arrow
{
    public Arrow(Node root, Vector2[] way, Color color)
    {
        Way = way;
        Color = color;
        Direction = Vector2.Normalize(way[^1] - way[^2]);
        Line = new Node("arrow", root).Add<LineRenderer>();
        Line.Width = 0.2f;
        Line.Color = color;
        Line.SetPoints(way);
        var head = new Node("head", Line.Node) { LocalPosition = new Vector3(way[^1], 0), LocalAngle = Direction.X > 0 ? -90 : 90, Active = false };
        Head = head.Add<MeshRenderer>();
        Head.shape = FrameBoard.Head;
        Head.SortingOrder = 1;
        Head.Color = color;
        head.Active = true;
    }

    public Vector2[] Way { get; }

    public Vector2 Direction { get; }

    public Color Color { get; }

    public LineRenderer Line { get; }

    public MeshRenderer Head { get; }
}
