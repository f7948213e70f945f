using Engine;

namespace QXGame;

/// <summary>Colours as testers write them: six digits, RRGGBB. Three, or a last pair for how opaque it is, are understood too.</summary>
public static class ColorDigits
{
    /// <returns>"" for no colour.</returns>
    public static string Write(Color? color) => color?.WithAlpha(1).ToString()[1..] ?? "";

    /// <returns>Null for what is no colour.</returns>
    public static Color? Read(string digits)
    {
        if (digits.Length is 3 or 4)
            digits = string.Concat(digits.Select(static digit => $"{digit}{digit}"));
        // The engine has the opacity in front.
        if (digits.Length == 8)
            digits = digits[6..] + digits[..6];
        return Color.TryParse($"#{digits}", out var color) ? color : null;
    }
}
