using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows its own node and what lies below it only inside its rectangle; touches outside pass by.</summary>
public sealed class Mask : Component
{
    /// <summary>Of the corners.</summary>
    public float radius;
    SKRoundRect? shape;

    /// <summary>Clips to all masks from a node up. The canvas is in the node's own space, y up, and stays so.</summary>
    internal static void ClipAll(SKCanvas canvas, Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Mask>() is { Enabled: true } mask)
                mask.Clip(canvas, node);
        }
    }

    /// <summary>Whether no mask from the node up hides a point of the world.</summary>
    internal static bool ShowsAt(Node? node, Vector2 world)
    {
        for (; node is not null; node = node.Parent)
        {
            if (node.Rect is { } rect && node.Get<Mask>() is { Enabled: true } && !rect.Holds(node.PointFromWorld(world)))
                return false;
        }
        return true;
    }

    void Clip(SKCanvas canvas, Node viewer)
    {
        if (Node.Rect is not { } rect || !Matrix3x2.Invert(viewer.ToWorld, out var back))
            return;
        var toViewer = Node.ToWorld * back;
        if (!Matrix3x2.Invert(toViewer, out var toMask))
            return;
        canvas.Concat(toViewer.ToSkia());
        var area = rect.Area;
        shape ??= new SKRoundRect();
        shape.SetRect(new SKRect(area.Left, area.Top, area.Right, area.Bottom), radius, radius);
        canvas.ClipRoundRect(shape, antialias: true);
        canvas.Concat(toMask.ToSkia());
    }
}
