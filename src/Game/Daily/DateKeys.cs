using Engine;
using TQ;

namespace QXGame;

/// <summary>Days as yyyymmdd and months as yyyymm, by the device's local date.</summary>
public static class DateKeys
{
    public static int Today => Of(Utility.Time.Now);

    public static int ThisMonth => MonthOf(Today);

    public static int Of(DateTime date) => (date.Year * 100 + date.Month) * 100 + date.Day;

    public static int MonthOf(int day) => day / 100;

    public static bool IsMonth(int month) => month / 100 is >= 1 and <= 9999 && month % 100 is >= 1 and <= 12;

    public static int CountDays(int month) => DateTime.DaysInMonth(month / 100, month % 100);

    public static IEnumerable<int> DaysOf(int month) => Enumerable.Range(month * 100 + 1, CountDays(month));

    /// <summary>From one month to another, both included.</summary>
    public static IEnumerable<int> Months(int first, int last)
    {
        for (int month = first; month <= last; month += month % 100 == 12 ? 89 : 1)
            yield return month;
    }

    /// <summary>Tells of each other day that comes, as long as the listener lives. The device's clock may also be set.</summary>
    public static async Task Watch(Component listener, Action changed)
    {
        while (listener.IsAlive())
        {
            int today = Today;
            await Clock.Until(() => !listener.IsAlive() || Today != today);
            if (listener.IsAlive())
                changed();
        }
    }
}
