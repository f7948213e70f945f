using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows its own node and what lies below it only inside its rectangle; touches outside pass by.</summary>
public sealed class Mask : Component
{
    /// <summary>Of the corners.</summary>
    public float radius;
    SKRoundRect? _shape;

    /// <summary>The next mask above. Set by the drawing order.</summary>
    internal Mask? Above { get; set; }

    /// <summary>Clips to this mask and all above.</summary>
    /// <param name="fromWorld">From the world to the canvas.</param>
    internal void Clip(SKCanvas canvas, in Matrix3x2 fromWorld)
    {
        Above?.Clip(canvas, fromWorld);
        if (Node.Rect is not { } rect)
            return;
        var before = canvas.TotalMatrix;
        canvas.Concat((Node.ToWorld * fromWorld).ToSkia());
        var area = rect.Area;
        _shape ??= new SKRoundRect();
        _shape.SetRect(new SKRect(area.Left, area.Top, area.Right, area.Bottom), radius, radius);
        canvas.ClipRoundRect(_shape, antialias: true);
        canvas.SetMatrix(before);
    }

    /// <summary>Whether neither this mask nor one above hides a point of the world.</summary>
    internal bool ShowsAt(Vector2 world) =>
        Node.Rect?.Holds(Node.PointFromWorld(world)) != false && Above?.ShowsAt(world) != false;
}
