using SkiaSharp;

namespace Engine;

/// <summary>What was seen before a sudden change, fading away over what is seen now.</summary>
sealed class FormerPicture(Stage stage) : IDisposable
{
    readonly SKPaint _paint = new();
    SKImage? _image;
    SKSizeI _size;
    double _begin;
    float _seconds;

    /// <summary>Takes the present picture, at the size at which the last one was painted; before the first one nothing happens.</summary>
    public void Take(float seconds)
    {
        if (_size.IsEmpty)
            return;
        var info = new SKImageInfo(_size.Width, _size.Height);
        using var surface = stage.Graphics is { } graphics ? SKSurface.Create(graphics, true, info) : SKSurface.Create(info);
        if (surface is null)
            return;
        stage.Paint(surface.Canvas, _size.Width, _size.Height);
        _image?.Dispose();
        _image = surface.Snapshot();
        (_begin, _seconds) = (stage.Time.Real, seconds);
    }

    /// <summary>Comes last in every picture.</summary>
    public void Show(SKCanvas canvas, int width, int height)
    {
        _size = new SKSizeI(width, height);
        if (_image is null)
            return;
        float left = 1 - (float)(stage.Time.Real - _begin) / _seconds;
        if (left <= 0)
        {
            Dispose();
            return;
        }
        _paint.Color = SKColors.White.WithAlpha((byte)(255 * left));
        canvas.DrawImage(_image, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear), _paint);
        stage.Invalidate();
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
    }
}
