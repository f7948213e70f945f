using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace QXGame;

/// <summary>Draws one arrow: its line and, on the line's first point, the head's marker.</summary>
public sealed class ArrowSegmentView : Component
{
    static readonly Static<Material> _movingHead = new();
    static readonly Static<Material> _movingBody = new();

    /// <summary>Points up; its origin is the line's first point.</summary>
    public MeshRenderer head = null!;
    public LineRenderer lineRenderer = null!;

    Material? _headAtRest, _bodyAtRest;
    float _headScale = 1;

    /// <summary>Size factor of the head's marker.</summary>
    public float HeadScale => _headScale;

    public float LineWidth => lineRenderer.Width;

    /// <summary>Forgets the copies for moving arrows. To be followed by new materials for all arrows.</summary>
    public static void ClearMovingMaterials() => _movingHead.Value = _movingBody.Value = null;

    /// <summary>Fewer than two points show nothing at all.</summary>
    /// <param name="points">Head first, in the node's own space.</param>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        lineRenderer.SetPoints(points);
        if (points.Length >= 2)
            Polyline.PutHead(head.Node, points[0], points[1]);
        ShowHead();
    }

    public void SetPoints(List<Vector2> points) => SetPoints(CollectionsMarshal.AsSpan(points));

    public void Clear() => SetPoints(ReadOnlySpan<Vector2>.Empty);

    public void SetWidth(float headScale, float lineWidth)
    {
        _headScale = headScale;
        lineRenderer.Width = lineWidth;
        ShowHead();
    }

    public void SetColor(Color color) => SetHeadAndLineColor(color, color);

    public void SetHeadAndLineColor(Color headColor, Color lineColor)
    {
        head.Color = headColor;
        lineRenderer.Color = lineColor;
    }

    public void SetMaterial(Material? headMaterial, Material? bodyMaterial)
    {
        head.Material = headMaterial;
        lineRenderer.Material = bodyMaterial;
    }

    /// <summary>New materials for an arrow that moves: it shows their copies now and takes themselves at rest.</summary>
    public void SetMaterialKeepMoving(Material headMaterial, Material bodyMaterial)
    {
        (_headAtRest, _bodyAtRest) = (headMaterial, bodyMaterial);
        SetMaterial(
            _movingHead.GetOrMake(() => headMaterial.Clone($"{headMaterial.Name} (Moving)")),
            _movingBody.GetOrMake(() => bodyMaterial.Clone($"{bodyMaterial.Name} (Moving)")));
    }

    /// <summary>Moving arrows share one pair of materials, resting ones another.</summary>
    public void SetBatchGroup(bool moving)
    {
        if (moving && head.Material is { } headMaterial && lineRenderer.Material is { } bodyMaterial)
        {
            SetMaterialKeepMoving(headMaterial, bodyMaterial);
        }
        else if (!moving && _headAtRest is not null)
        {
            SetMaterial(_headAtRest, _bodyAtRest);
            _headAtRest = _bodyAtRest = null;
        }
    }

    void ShowHead() => head.Node.LocalScale = new Vector2(lineRenderer.Count < 2 ? 0 : _headScale);
}
