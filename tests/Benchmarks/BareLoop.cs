using System.Numerics;
using Engine;
using SkiaSharp;

namespace Benchmarks;

/// <summary>
/// The yardstick: Skia alone, without nodes or lists. It keeps the resting board as an image, moves that, and strokes the
/// arrows that move.
/// </summary>
sealed class BareLoop : IDisposable
{
    const float Margin = 0.25f;

    readonly OffscreenSurface _target;
    readonly SKSurface _image;
    readonly float _scale;
    readonly SKPaint _line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = 0.2f };
    readonly SKPaint _head = new() { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = 0.14f };
    readonly SKPath _headPath;

    public BareLoop(OffscreenSurface target, FrameBoard board, int moving)
    {
        _target = target;
        _scale = target.Height / (2 * board.Camera.Size);
        using var builder = new SKPathBuilder();
        builder.AddPoly(Array.ConvertAll(FrameBoard.Head.Corners, corner => new SKPoint(corner.X, corner.Y)), true);
        _headPath = builder.Detach();
        var info = new SKImageInfo((int)(target.Width * (1 + 2 * Margin)), (int)(target.Height * (1 + 2 * Margin)));
        _image = target.Graphics is null ? SKSurface.Create(info) : SKSurface.Create(target.Graphics, true, info);
        _image.Canvas.Translate(info.Width / 2f, info.Height / 2f);
        _image.Canvas.Scale(_scale, -_scale);
        using var dot = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#66545D") };
        for (int i = 0; i < board.Dots.Count; i++)
            _image.Canvas.DrawCircle(board.DotPlace(i).X, board.DotPlace(i).Y, 0.075f, dot);
        foreach (var arrow in board.Arrows.Skip(moving))
            Draw(_image.Canvas, arrow, 0);
    }

    public void Paint(Vector2 camera, IEnumerable<Arrow> moving, float distance)
    {
        var canvas = _target.Canvas;
        canvas.Clear(SKColor.Parse("#30232A"));
        float x = MathF.Round(-camera.X * _scale), y = MathF.Round(camera.Y * _scale);
        _image.Draw(canvas, x - _target.Width * Margin, y - _target.Height * Margin, new SKSamplingOptions(SKFilterMode.Nearest), null);
        canvas.Save();
        canvas.Translate(_target.Width / 2f + x, _target.Height / 2f + y);
        canvas.Scale(_scale, -_scale);
        foreach (var arrow in moving)
            Draw(canvas, arrow, distance);
        canvas.Restore();
        _target.Finish();
    }

    public void Dispose()
    {
        _image.Dispose();
        _headPath.Dispose();
    }

    void Draw(SKCanvas canvas, Arrow arrow, float distance)
    {
        var shift = arrow.Direction * distance;
        using var builder = new SKPathBuilder();
        builder.MoveTo(arrow.Way[0].X + shift.X, arrow.Way[0].Y + shift.Y);
        foreach (var point in arrow.Way.AsSpan(1))
            builder.LineTo(point.X + shift.X, point.Y + shift.Y);
        using var path = builder.Detach();
        _line.Color = _head.Color = SKColor.Parse(arrow.Color.ToString());
        canvas.DrawPath(path, _line);
        canvas.Save();
        canvas.Translate(arrow.Way[^1].X + shift.X, arrow.Way[^1].Y + shift.Y);
        canvas.RotateDegrees(arrow.Direction.X > 0 ? -90 : 90);
        canvas.DrawPath(_headPath, _head);
        canvas.Restore();
    }
}
