using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Turns the engine's values into Skia's and back.</summary>
static class SkiaValues
{
    public static SKColor ToSkia(this Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public static Color ToColor(this SKColor color) => new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);

    public static SKMatrix ToSkia(this Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    /// <summary>The upright rectangle around a rectangle that was moved, turned or scaled.</summary>
    public static RectangleF Transform(this RectangleF area, Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new Vector2(area.Left, area.Top), matrix);
        var b = Vector2.Transform(new Vector2(area.Right, area.Top), matrix);
        var c = Vector2.Transform(new Vector2(area.Right, area.Bottom), matrix);
        var d = Vector2.Transform(new Vector2(area.Left, area.Bottom), matrix);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new RectangleF(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
