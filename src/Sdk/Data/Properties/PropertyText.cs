using System.Globalization;

namespace Pelko;

/// <summary>The text forms of stored values. They are fixed: what players have stored must stay readable.</summary>
public static class PropertyText
{
    public static string From(int value) => value.ToString(CultureInfo.InvariantCulture);

    public static string From(long value) => value.ToString(CultureInfo.InvariantCulture);

    public static string From(double value) => value.ToString(CultureInfo.InvariantCulture);

    public static string From(bool value) => value ? "1" : "0";

    /// <summary>Null for a missing or unreadable text, like all these.</summary>
    public static int? ToInt(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : null;

    public static long? ToLong(string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : null;

    public static double? ToDouble(string? text) =>
        double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out double value) ? value : null;

    /// <summary>Only "1" is true; any other text is false.</summary>
    public static bool? ToBool(string? text) => text is null ? null : text == "1";
}
