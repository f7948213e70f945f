using System.Numerics;
using Engine;

namespace TQ;

/// <summary>A thick line with round corners, made of pieces that are used again and again.</summary>
/// <param name="leastChange">A thickness and radius that both differ less than this from the present ones change nothing.</param>
public abstract class ThickLine(float leastChange) : Component
{
    readonly Dictionary<LinePiece, PieceRow> _rows = [];
    Vector2[] _points = [];
    Color _color = Color.White;
    Material? _material;

    /// <summary>In the node's own space, the head first.</summary>
    private protected ReadOnlySpan<Vector2> Points => _points;

    private protected float Thickness { get; private set; } = 0.1f;

    /// <summary>From the centre of a bend to the line's outer edge.</summary>
    private protected float CornerRadius { get; private set; } = 0.1f;

    public void SetColor(Color color)
    {
        _color = color;
        ShowLook();
    }

    public void SetThicknessAndCornerRadius(float thickness, float cornerRadius)
    {
        if (MathF.Max(MathF.Abs(thickness - Thickness), MathF.Abs(cornerRadius - CornerRadius)) < leastChange)
            return;
        (Thickness, CornerRadius) = (thickness, cornerRadius);
        Rebuild();
    }

    public float GetThickness() => Thickness;

    /// <param name="points">In the world, the head first. Fewer than two show nothing.</param>
    public void SetPosition(ReadOnlySpan<Vector2> points)
    {
        _points = new Vector2[points.Length];
        for (int i = 0; i < points.Length; i++)
            _points[i] = Node.PointFromWorld(points[i]);
        Rebuild();
    }

    /// <summary>Gives all pieces back and forgets the material; colour and sizes stay.</summary>
    public void Clear()
    {
        _material = null;
        SetPosition([]);
    }

    /// <summary>Has another material shared by all pieces; null changes nothing.</summary>
    public void SetMaterial(Material? material)
    {
        _material = material ?? _material;
        ShowLook();
    }

    /// <summary>Places as many pieces as the points need; there are two at least.</summary>
    private protected abstract void Build();

    /// <summary>A piece for <see cref="Build"/> to place, if possible one that was there before.</summary>
    private protected Renderer Take(LinePiece kind)
    {
        if (!_rows.TryGetValue(kind, out var row))
            _rows[kind] = row = new PieceRow(LinePieceFactory.Instance[kind], Node);
        return row.Take(_color, _material);
    }

    void ShowLook()
    {
        foreach (var row in _rows.Values)
            row.SetLook(_color, _material);
    }

    void Rebuild()
    {
        if (_points.Length > 1)
            Build();
        foreach (var row in _rows.Values)
            row.GiveBackRest();
    }
}
