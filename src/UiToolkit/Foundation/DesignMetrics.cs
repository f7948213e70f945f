/*
 * Remembers how a rectangle was authored and scales numbers by canvas size over design size.
 * DesignAdapter creates one before it changes the rectangle, then asks it for each adapted value.
 * The scale is taken once, so a canvas that changes later doesn't alter it.
 */
using System.Numerics;
using Engine;

namespace Pelko.UI.Base;

/// <summary>How a size follows the screen.</summary>
public enum AspectMethod
{
    Origin,
    AspectWidth,
    AspectHeight,
}

/// <summary>A rectangle as it was authored, and how much larger than its design the canvas is.</summary>
public sealed class DesignMetrics
{
    readonly Rect _rectFrame;
    readonly Vector2 _scale, _originalPosition, _originalSize, _pivot;
    readonly Vector4 _anchors;

    DesignMetrics(Rect rectFrame, PelkoUIRootAnchor anchor)
    {
        _rectFrame = rectFrame;
        (_originalPosition, _originalSize, _pivot, _anchors) = (rectFrame.AnchoredPosition, rectFrame.SizeDelta, rectFrame.Pivot, rectFrame.anchors);
        CanvasSize = anchor.GetCanvasSize();
        _scale = CanvasSize / anchor.GetDesignSize();
        (DesignWidth, DesignHeight) = (anchor.GetDesignSize().X, anchor.GetDesignSize().Y);
    }

    public Vector2 CanvasSize { get; }

    public float DesignWidth { get; }

    public float DesignHeight { get; }

    /// <exception cref="InvalidOperationException">The adapter's node lies on no canvas.</exception>
    public static DesignMetrics Create(DesignAdapter adapter) => new(adapter.RectFrame, PelkoUIRootAnchor.Find(adapter.Node));

    /// <summary>
    /// The switch binds before the multiplication. On a canvas of 1080 by 2400 for a design of 1080
    /// by 1920, 200 becomes 250 by AspectHeight and stays 200 by AspectWidth or Origin.
    /// </summary>
    public float CalculateAdaptedValue(float value, AspectMethod method) => value * method switch
    {
        AspectMethod.AspectWidth => _scale.X,
        AspectMethod.AspectHeight => _scale.Y,
        _ => 1,
    };

    /// <summary>
    /// Puts back the rectangle only; a layout's spacing and padding stay adapted.
    /// </summary>
    public void ResetToOriginal()
    {
        (_rectFrame.AnchorMin, _rectFrame.AnchorMax) = (new(_anchors.X, _anchors.Y), new(_anchors.Z, _anchors.W));
        (_rectFrame.Pivot, _rectFrame.SizeDelta, _rectFrame.AnchoredPosition) = (_pivot, _originalSize, _originalPosition);
    }
}
