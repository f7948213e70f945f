/*
 * Holds a colour as four floats and turns it into hex text and back. TryParse does the reading,
 * and Parse only adds the exception. The arithmetic clamps nothing, so parts may leave 0 to 1
 * until ToString limits them to bytes.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A colour of four parts from 0 to 1, not premultiplied. As text #RRGGBB or #AARRGGBB.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <exception cref="FormatException">The text is not #RRGGBB or #AARRGGBB.</exception>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour: write #RRGGBB or #AARRGGBB");

    public static bool TryParse(string? text, out Color color)
    {
        color = default;
        // Short forms such as #FFF fail by their length, and the hex style refuses signs and
        // blanks.
        if (text is null || text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
            return false;
        // Six digits leave the top byte 0, which would be clear: #FF8000 becomes 0xFFFF8000, so R
        // 1, G 128/255, B 0, A 1.
        if (text.Length == 7)
            bits |= 0xFF000000;
        color = new Color((bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f, (bits >> 24) / 255f);
        return true;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float part) =>
        new(float.Lerp(from.R, to.R, part), float.Lerp(from.G, to.G, part), float.Lerp(from.B, to.B, part), float.Lerp(from.A, to.A, part));

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Vector4 ToVector() => new(R, G, B, A);

    /// <summary>
    /// Alpha comes first, as TryParse expects it, and is left out when full.
    /// </summary>
    public override string ToString() => A >= 1 ? $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}" : $"#{Byte(A):X2}{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
