using Engine;

namespace QXGame;

/// <summary>A colour as six digits, beside a look at it. Three digits, or a fourth pair for how opaque it is, are understood too.</summary>
public sealed class ColorRow : FieldRow
{
    [At("field/swatch")] Image _swatch = null!;

    protected override string Format(object? value)
    {
        _swatch.Node.Active = value is Color;
        if (value is not Color color)
            return "";
        _swatch.Color = color;
        return color.WithAlpha(1).ToString()[1..];
    }

    protected override object? Parse(string text)
    {
        if (text.Length is 3 or 4)
            text = string.Concat(text.Select(static digit => $"{digit}{digit}"));
        // The engine has the opacity in front.
        if (text.Length == 8)
            text = text[6..] + text[..6];
        return Color.TryParse($"#{text}", out var color) ? color : null;
    }
}
