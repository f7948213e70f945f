using System.Globalization;
using Engine;

namespace Pelko;

public static class DateTimeUtils
{
    /// <summary>The player's local date and time.</summary>
    public static DateTime Now => Stage.Exists ? RealClock.LocalNow : DateTime.Now;

    /// <summary>Now as "20260129T194805".</summary>
    public static string CompactDatetime => Now.ToString("yyyyMMdd'T'HHmmss", CultureInfo.InvariantCulture);

    /// <summary>Milliseconds since 1970 in UTC.</summary>
    public static long CurrentTimeInMillis() => (Stage.Exists ? RealClock.UtcNow : DateTimeOffset.UtcNow).ToUnixTimeMilliseconds();
}
