using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>
/// A typeface in one weight. As an asset it is a typeface's file, or a text with the name of a weight, such as "Black": the game's own letters.
/// </summary>
public sealed class Font
{
    readonly SKTypeface _typeface;
    readonly SKFont _probe;
    readonly bool _thickened;
    Font? _slanted;
    bool _leans;

    internal Font(SKTypeface typeface, TextWeight wanted)
    {
        _typeface = typeface;
        _probe = new SKFont(typeface);
        _thickened = wanted >= TextWeight.Bold && typeface.FontWeight < (int)TextWeight.Bold;
        using var stream = typeface.OpenStream(out int index);
        using var blob = stream.ToHarfBuzzBlob();
        using var face = new HarfBuzzSharp.Face(blob, index);
        Shaper = new HarfBuzzSharp.Font(face);
        Shaper.SetFunctionsOpenType();
        Shaper.SetScale(Scale, Scale);
    }

    /// <summary>The shaper's units for one font size.</summary>
    internal const int Scale = 1 << 14;

    internal HarfBuzzSharp.Font Shaper { get; }

    /// <summary>The same letters, leaning to the right.</summary>
    public Font Slanted => _slanted ??= Lean();

    /// <summary>The game's own letters in a weight.</summary>
    public static Font Of(TextWeight weight) => Fonts.Get(weight);

    /// <exception cref="FormatException">It is neither a typeface nor the name of a weight.</exception>
    internal static Font Read(ReadOnlyMemory<byte> bytes)
    {
        using var data = SKData.CreateCopy(bytes.Span);
        if (SKTypeface.FromData(data) is { } typeface)
            return new Font(typeface, (TextWeight)typeface.FontWeight);
        return Enum.TryParse<TextWeight>(AssetReaders.Decode(bytes), out var weight)
            ? Of(weight)
            : throw new FormatException($"a typeface or {AuthoredText.Describe(typeof(TextWeight))} was expected");
    }

    internal bool Has(int codepoint) => _probe.ContainsGlyph(codepoint);

    /// <summary>Unhinted and placed between pixels, so that text keeps its proportions at any zoom.</summary>
    internal SKFont MakeFont(float size) => new(_typeface, size)
    {
        Subpixel = true,
        LinearMetrics = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
        Embolden = _thickened,
        SkewX = _leans ? -0.2f : 0,
    };

    Font Lean()
    {
        var leaning = (Font)MemberwiseClone();
        leaning._leans = true;
        return leaning;
    }
}
