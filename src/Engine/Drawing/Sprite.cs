using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A drawing that is sharp at any size: an SVG file, or a patch (fill, corner radius, shadow, running stitch).</summary>
public abstract class Sprite
{
    /// <summary>The size it was drawn for, in units.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Paints into a rectangle of the canvas, y down; the tint multiplies.</summary>
    public abstract void Draw(SKCanvas canvas, SKRect target, Color tint, float pixelsPerUnit);
}

/// <summary>A picture in pixels, made at run time or read from a file.</summary>
public sealed class Texture : IDisposable
{
    internal Texture(SKImage image) => Image = image;

    public int Width => Image.Width;

    public int Height => Image.Height;

    internal SKImage Image { get; }

    /// <exception cref="AssetException">The file is no picture.</exception>
    public static Task<Texture> Load(string file) => throw new NotImplementedException();

    /// <summary>The picture as a PNG file's bytes.</summary>
    public byte[] ToPng() => throw new NotImplementedException();

    /// <summary>The colour of a pixel, from the top left.</summary>
    public Color this[int x, int y] => throw new NotImplementedException();

    public void Dispose() => Image.Dispose();
}
