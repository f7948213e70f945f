using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws thousands of round dots as copies of one small image.</summary>
sealed class DotAtlas : IDisposable
{
    const int Least = 8, Most = 256;

    static readonly SKPaint _paint = new() { IsAntialias = true };

    readonly Dictionary<int, SKImage> _discs = [];
    readonly ArrayRooms<SKRect> _spriteRooms = new();
    readonly ArrayRooms<SKRotationScaleMatrix> _placeRooms = new();
    readonly ArrayRooms<SKColor> _colorRooms = new();
    SKRect[] _sprites = new SKRect[256];
    SKRotationScaleMatrix[] _places = new SKRotationScaleMatrix[256];
    SKColor[] _colors = new SKColor[256];
    SKImage _disc = null!;
    int _resolution, _count;

    /// <param name="diameter">Of a usual dot, in pixels.</param>
    public void Begin(float diameter)
    {
        _resolution = Math.Clamp((int)BitOperations.RoundUpToPowerOf2((uint)MathF.Ceiling(diameter)), Least, Most);
        if (!_discs.TryGetValue(_resolution, out _disc!))
            _discs[_resolution] = _disc = MakeDisc(_resolution);
        _count = 0;
    }

    public void Add(Vector2 centre, float diameter, Color color)
    {
        if (_count == _places.Length)
        {
            Array.Resize(ref _sprites, _count * 2);
            Array.Resize(ref _places, _count * 2);
            Array.Resize(ref _colors, _count * 2);
        }
        float scale = diameter / _resolution, half = (_resolution / 2 + 1) * scale;
        _sprites[_count] = SKRect.Create(_disc.Width, _disc.Height);
        _places[_count] = new SKRotationScaleMatrix(scale, 0, centre.X - half, centre.Y - half);
        _colors[_count++] = color.ToSkia();
    }

    public void Flush(SKCanvas canvas)
    {
        if (_count == 0)
            return;
        canvas.DrawAtlas(_disc, _spriteRooms.Fill(_sprites.AsSpan(0, _count)), _placeRooms.Fill(_places.AsSpan(0, _count)),
            _colorRooms.Fill(_colors.AsSpan(0, _count)), SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), _paint);
    }

    public void Dispose()
    {
        foreach (var disc in _discs.Values)
            disc.Dispose();
    }

    /// <summary>A white disc with one clear pixel around it.</summary>
    static SKImage MakeDisc(int diameter)
    {
        using var surface = SKSurface.Create(new SKImageInfo(diameter + 2, diameter + 2));
        surface.Canvas.Clear(SKColors.Transparent);
        _paint.Color = SKColors.White;
        surface.Canvas.DrawCircle(diameter / 2f + 1, diameter / 2f + 1, diameter / 2f, _paint);
        return surface.Snapshot();
    }
}
