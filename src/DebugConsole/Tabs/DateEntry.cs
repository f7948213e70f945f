using System.Globalization;
using TQ;

namespace QXGame;

/// <summary>Dates as testers write them: "20260131".</summary>
static class DateEntry
{
    const string Pattern = "yyyyMMdd";

    /// <param name="seconds">Since 1970.</param>
    public static string Write(long seconds) => Utility.Time.GetDateTime(seconds).ToString(Pattern, CultureInfo.InvariantCulture);

    /// <returns>Null for what is no date.</returns>
    public static DateTime? Find(string text) =>
        DateTime.TryParseExact(text, Pattern, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;

    /// <exception cref="RefusalException">It is no date.</exception>
    public static DateTime Read(string text) => Find(text) ?? throw Refuse(text);

    public static RefusalException Refuse(object entry) => new($"日期非法: {entry}，请填 {Pattern}");
}
