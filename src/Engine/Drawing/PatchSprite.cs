using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A piece of felt: a rounded rectangle with a soft shadow, a fill, a stroke and a running stitch, drawn for its actual
/// rectangle so that a whole number of stitches fits. All lengths are units.
/// </summary>
/// <remarks>
/// A patch file is JSON. Every part may be left out:
/// <code>
/// {
///   "size": [900, 778],                                             as large as an image makes itself by "native size"
///   "fill": "#FFFFFF",
///   "radius": 64,                                                   or [top left, top right, bottom right, bottom left];
///                                                                   large ones make circles and pills
///   "outline": "M0 0 L900 0 L450 778 Z",                            another shape for shadow and fill, as SVG path data in a box of the size
///   "shadow": { "down": 18, "sigma": 24, "color": "#8C120C0E" },
///   "stroke": { "line": 4, "inset": 2, "color": "#FFFFFF" },
///   "stitch": { "line": 4, "dash": 14, "gap": 12, "inset": 18, "color": "#75626B", "flat": false },
///   "light": { "shadow": "#476B5548", "stroke": ..., "stitch": "#CDBDA8" }     colours in place of the above on a light fill
/// }
/// </code>
/// The image's colour multiplies the fill; without a fill it multiplies all the rest. Its alpha fades everything.
/// </remarks>
sealed class PatchSprite : Sprite
{
    const float LightFrom = 0.8f;

    readonly PatchLook _look;
    readonly SKPath? _shape;
    readonly SKPaint _paint = new() { IsAntialias = true };

    /// <exception cref="AssetException">Names the line and what is wrong there.</exception>
    public PatchSprite(string json, string file)
    {
        _look = (PatchLook)Json.ReadSettings(json, typeof(PatchLook), file);
        if (_look.outline is not null)
            _shape = SKPath.ParseSvgPathData(_look.outline) ?? throw new AssetException($"{file}: the outline is no SVG path data");
    }

    public override Vector2 Size => _look.size is [var width, var height] ? new Vector2(width, height) : new Vector2(100, 100);

    public override float Overhang => _look.shadow is { } shadow ? shadow.sigma * 3 + MathF.Abs(shadow.down) : 0;

    private protected override void Paint(SKCanvas canvas, SKRect target, Color tint)
    {
        var fill = _look.fill * tint;
        var threads = _look.fill.A > 0 ? Color.White.WithAlpha(tint.A) : tint;
        var light = _look.light is not null && 0.3f * fill.R + 0.59f * fill.G + 0.11f * fill.B > LightFrom ? _look.light : null;
        if (_look.shadow is { } shadow)
            PaintShadow(canvas, target, shadow, (light?.shadow ?? shadow.color) * threads);
        if (fill.A > 0)
        {
            _paint.Color = fill.ToSkia();
            PaintShape(canvas, target);
        }
        if (_look.stroke is { } stroke)
            PaintStroke(canvas, target, stroke, (light?.stroke ?? stroke.color) * threads);
        if (_look.stitch is { } stitch)
            PaintStitch(canvas, target, stitch, (light?.stitch ?? stitch.color) * threads);
    }

    void PaintShadow(SKCanvas canvas, SKRect target, PatchShadow shadow, Color color)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.sigma);
        target.Offset(0, shadow.down);
        _paint.Color = color.ToSkia();
        _paint.MaskFilter = blur;
        PaintShape(canvas, target);
        _paint.MaskFilter = null;
    }

    void PaintShape(SKCanvas canvas, SKRect target)
    {
        _paint.Style = SKPaintStyle.Fill;
        if (_shape is null)
        {
            using var outline = Outline(target, 0);
            canvas.DrawRoundRect(outline, _paint);
            return;
        }
        canvas.Save();
        canvas.Translate(target.Left, target.Top);
        canvas.Scale(target.Width / Size.X, target.Height / Size.Y);
        canvas.DrawPath(_shape, _paint);
        canvas.Restore();
    }

    void PaintStroke(SKCanvas canvas, SKRect target, PatchStroke stroke, Color color)
    {
        using var outline = Outline(target, stroke.inset);
        _paint.Style = SKPaintStyle.Stroke;
        _paint.StrokeWidth = stroke.line;
        _paint.Color = color.ToSkia();
        canvas.DrawRoundRect(outline, _paint);
    }

    void PaintStitch(SKCanvas canvas, SKRect target, PatchStitch stitch, Color color)
    {
        using var path = StitchPath(target, stitch.inset);
        using var measure = new SKPathMeasure(path);
        // A line ends with a stitch, not with the gap after it.
        float step = stitch.dash + stitch.gap, spared = measure.IsClosed ? 0 : stitch.gap;
        float stretch = measure.Length / (MathF.Max(MathF.Round((measure.Length + spared) / step), 1) * step - spared);
        if (!(stretch > 0))
            return;
        using var dashes = SKPathEffect.CreateDash([stitch.dash * stretch, stitch.gap * stretch], 0);
        _paint.Style = SKPaintStyle.Stroke;
        _paint.StrokeWidth = stitch.line;
        _paint.StrokeCap = stitch.flat ? SKStrokeCap.Butt : SKStrokeCap.Round;
        _paint.Color = color.ToSkia();
        _paint.PathEffect = dashes;
        canvas.DrawPath(path, _paint);
        _paint.PathEffect = null;
    }

    /// <summary>Around the patch, or along it where the inset leaves no height.</summary>
    SKPath StitchPath(SKRect target, float inset)
    {
        using var builder = new SKPathBuilder();
        if (target.Height <= 2 * inset)
        {
            builder.MoveTo(target.Left + inset, target.MidY);
            builder.LineTo(target.Right - inset, target.MidY);
            return builder.Detach();
        }
        using var outline = Outline(target, inset);
        builder.AddRoundRect(outline);
        return builder.Detach();
    }

    SKRoundRect Outline(SKRect target, float inset)
    {
        target.Inflate(-inset, -inset);
        float most = MathF.Min(target.Width, target.Height) / 2;
        var corners = new SKPoint[4];
        for (int i = 0; i < 4; i++)
        {
            float radius = Math.Clamp(CornerRadius(i) - inset, 0, MathF.Max(most, 0));
            corners[i] = new SKPoint(radius, radius);
        }
        var outline = new SKRoundRect();
        outline.SetRectRadii(target, corners);
        return outline;
    }

    float CornerRadius(int corner) => _look.radius is { Length: 4 } radii ? radii[corner] : 0;
}
