using SkiaSharp;

namespace Engine;

/// <summary>A picture in pixels, made at run time or read from a file.</summary>
public sealed class Texture : IDisposable
{
    static readonly SKPaint _paint = new() { IsAntialias = true };
    SKBitmap? _pixels;

    internal Texture(SKImage image) => Image = image;

    public int Width => Image.Width;

    public int Height => Image.Height;

    internal SKImage Image { get; }

    /// <summary>Reads on a worker thread.</summary>
    /// <exception cref="AssetException">The file is missing or no picture.</exception>
    public static Task<Texture> Load(string file) => Task.Run(() =>
    {
        try
        {
            return Decode(File.ReadAllBytes(file), file);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            throw new AssetException($"{file} can't be read: {fault.Message}", fault);
        }
    });

    internal static Texture Decode(byte[] bytes, string name)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        using var bitmap = codec is null ? null : SKBitmap.Decode(codec);
        if (bitmap is null)
            throw new AssetException($"{name}: this is no picture");
        return new Texture(SKImage.FromBitmap(bitmap));
    }

    /// <summary>Fills a rectangle, in the colours times the tint.</summary>
    internal void Paint(SKCanvas canvas, SKRect target, Color tint)
    {
        var shade = tint.ToSkia().WithAlpha(255);
        using var filter = shade == SKColors.White ? null : SKColorFilter.CreateBlendMode(shade, SKBlendMode.Modulate);
        _paint.ColorFilter = filter;
        _paint.Color = SKColors.White.WithAlpha(tint.ToSkia().Alpha);
        canvas.DrawImage(Image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), _paint);
        _paint.ColorFilter = null;
    }

    /// <summary>The picture as a PNG file's bytes.</summary>
    public byte[] ToPng() => Encode(Image, SKEncodedImageFormat.Png, 100);

    /// <summary>The picture as a JPEG file's bytes.</summary>
    /// <param name="quality">From 0 to 100.</param>
    /// <param name="ground">Shows where the picture is transparent, which such files can't be.</param>
    public byte[] ToJpeg(int quality, Color ground)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        surface.Canvas.Clear(ground.ToSkia());
        surface.Canvas.DrawImage(Image, 0, 0, SKSamplingOptions.Default);
        using var opaque = surface.Snapshot();
        return Encode(opaque, SKEncodedImageFormat.Jpeg, quality);
    }

    /// <summary>The colour of a pixel, from the top left.</summary>
    public Color this[int x, int y]
    {
        get
        {
            _pixels ??= SKBitmap.FromImage(Image);
            return _pixels.GetPixel(x, y).ToColor();
        }
    }

    public void Dispose()
    {
        _pixels?.Dispose();
        Image.Dispose();
    }

    static byte[] Encode(SKImage image, SKEncodedImageFormat format, int quality)
    {
        using var data = image.Encode(format, quality);
        return data.ToArray();
    }
}
