using System.Numerics;
using SkiaSharp;
using Svg;
using Svg.Model;
using Svg.Skia;

namespace Engine;

/// <summary>An SVG file's drawing.</summary>
sealed class SvgSprite : Sprite
{
    /// <summary>Nothing is ever fetched, in whatever form a file asks for it.</summary>
    static readonly SvgParameters _reading = new(null, null, null, new SvgDocumentLoadOptions { ExternalResources = SvgExternalResourcePolicy.Disabled });

    readonly SKPicture _picture;
    readonly SKPaint _tintPaint = new();
    SKColor _tintOfPaint = SKColors.White;

    /// <inheritdoc cref="Load"/>
    public SvgSprite(Stream file, string name)
    {
        _picture = Load(file, name);
        Size = new Vector2(_picture.CullRect.Width, _picture.CullRect.Height);
    }

    public override Vector2 Size { get; }

    /// <exception cref="AssetException">The text is no SVG, or one that <see cref="SvgCheck"/> refuses.</exception>
    public static SKPicture Load(Stream file, string name)
    {
        try
        {
            SvgCheck.Run(file);
            file.Position = 0;
            return new SKSvg().Load(file, _reading) ?? throw new AssetException($"{name}: this is no SVG drawing");
        }
        catch (System.Xml.XmlException fault)
        {
            throw AssetException.At(name, fault.LineNumber, fault.Message, fault);
        }
        catch (Exception fault) when (fault is not AssetException)
        {
            throw new AssetException($"{name}: {fault.Message}", fault);
        }
    }

    private protected override void Paint(SKCanvas canvas, SKRect target, Color tint)
    {
        int before = canvas.Save();
        canvas.Translate(target.Left, target.Top);
        canvas.Scale(target.Width / Size.X, target.Height / Size.Y);
        var color = tint.ToSkia();
        if (color != SKColors.White)
        {
            SetTint(color);
            canvas.SaveLayer(_picture.CullRect, _tintPaint);
        }
        canvas.DrawPicture(_picture);
        canvas.RestoreToCount(before);
    }

    void SetTint(SKColor color)
    {
        if (color == _tintOfPaint)
            return;
        _tintOfPaint = color;
        _tintPaint.Color = SKColors.White.WithAlpha(color.Alpha);
        _tintPaint.ColorFilter = SKColorFilter.CreateBlendMode(color.WithAlpha(255), SKBlendMode.Modulate);
    }
}
