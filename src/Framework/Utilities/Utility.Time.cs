using Engine;

namespace TQ;

public static partial class Utility
{
    public static class Time
    {
        /// <summary>The device's local date and time.</summary>
        public static DateTime Now => RealClock.LocalNow;

        /// <summary>Whole seconds since 1970 in UTC.</summary>
        public static long Timestamp => RealClock.UtcNow.ToUnixTimeSeconds();

        /// <summary>The same in 32 bits; it stands still from January 2038.</summary>
        public static int GetTimestamp() => (int)Math.Min(Timestamp, int.MaxValue);

        /// <summary>Seconds from 1970 to a date that is taken as it stands, whatever its zone.</summary>
        public static double GetTimestamp(DateTime date) => (date - DateTime.UnixEpoch).TotalSeconds;

        /// <inheritdoc cref="GetTimestamp(DateTime)"/>
        public static DateTime GetDateTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

        /// <summary>A duration in days, hours, minutes and seconds; parts that are 0 are left out.</summary>
        public static string ToString(int seconds)
        {
            return Part(seconds / 86400, "天") + Part(seconds / 3600 % 24, "小时") + Part(seconds / 60 % 60, "分钟") + Part(seconds % 60, "秒");

            static string Part(int number, string unit) => number == 0 ? "" : number + unit;
        }
    }
}
