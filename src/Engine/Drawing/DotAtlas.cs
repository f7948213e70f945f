using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws thousands of round dots as copies of one small image.</summary>
sealed class DotAtlas : IDisposable
{
    const int Least = 8, Most = 256;

    static readonly SKPaint paint = new() { IsAntialias = true };

    readonly Dictionary<int, SKImage> discs = [];
    readonly ArrayRooms<SKRect> spriteRooms = new();
    readonly ArrayRooms<SKRotationScaleMatrix> placeRooms = new();
    readonly ArrayRooms<SKColor> colorRooms = new();
    SKRect[] sprites = new SKRect[256];
    SKRotationScaleMatrix[] places = new SKRotationScaleMatrix[256];
    SKColor[] colors = new SKColor[256];
    SKImage disc = null!;
    int resolution, count;

    /// <param name="diameter">Of a usual dot, in pixels.</param>
    public void Begin(float diameter)
    {
        resolution = Math.Clamp((int)BitOperations.RoundUpToPowerOf2((uint)MathF.Ceiling(diameter)), Least, Most);
        if (!discs.TryGetValue(resolution, out disc!))
            discs[resolution] = disc = MakeDisc(resolution);
        count = 0;
    }

    public void Add(Vector2 centre, float diameter, Color color)
    {
        if (count == places.Length)
        {
            Array.Resize(ref sprites, count * 2);
            Array.Resize(ref places, count * 2);
            Array.Resize(ref colors, count * 2);
        }
        float scale = diameter / resolution, half = (resolution / 2 + 1) * scale;
        sprites[count] = SKRect.Create(disc.Width, disc.Height);
        places[count] = new SKRotationScaleMatrix(scale, 0, centre.X - half, centre.Y - half);
        colors[count++] = color.ToSkia();
    }

    public void Flush(SKCanvas canvas)
    {
        if (count == 0)
            return;
        canvas.DrawAtlas(disc, spriteRooms.Fill(sprites.AsSpan(0, count)), placeRooms.Fill(places.AsSpan(0, count)),
            colorRooms.Fill(colors.AsSpan(0, count)), SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    public void Dispose()
    {
        foreach (var disc in discs.Values)
            disc.Dispose();
    }

    /// <summary>A white disc with one clear pixel around it.</summary>
    static SKImage MakeDisc(int diameter)
    {
        using var surface = SKSurface.Create(new SKImageInfo(diameter + 2, diameter + 2));
        surface.Canvas.Clear(SKColors.Transparent);
        paint.Color = SKColors.White;
        surface.Canvas.DrawCircle(diameter / 2f + 1, diameter / 2f + 1, diameter / 2f, paint);
        return surface.Snapshot();
    }
}
