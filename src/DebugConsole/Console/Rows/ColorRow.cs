using Engine;

namespace QXGame;

/// <summary>A colour as digits, beside a look at it.</summary>
public sealed class ColorRow : FieldRow
{
    [At("field/swatch")] Image _swatch = null!;

    protected override string Format(object? value)
    {
        _swatch.Node.Active = value is Color;
        if (value is not Color color)
            return "";
        _swatch.Color = color;
        return ColorDigits.Write(color);
    }

    protected override object? Parse(string text) => ColorDigits.Read(text);
}
