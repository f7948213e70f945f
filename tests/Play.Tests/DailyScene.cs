using Engine;
using Pelko;
using QXGame;

namespace Play.Tests;

/// <summary>The calendar, and days that were played before a test begins.</summary>
static class DailyScene
{
    /// <summary>From the home page.</summary>
    public static void OpenCalendar(this Player player)
    {
        player.Wait(1);
        player.Tap("btn_daily_challenge");
        player.See("DailyChallengeView");
        player.Wait(1);
    }

    public static void Win(IEnumerable<int> days)
    {
        foreach (int day in days)
            GameProfile.Instance.DailyChallengeProfile.DebugSetDayCleared(day);
    }

    /// <summary>A day on which some of its arrows are left.</summary>
    public static void Begin(int day, int arrows, int left) => PelkoProperty.Instance.SetString(
        PropertyKey.General(DataPropertyKeys.DailyRecord + day),
        Json.Write(new DailyRecord
        {
            LevelId = 7,
            State = MainLineState.InProgress,
            TotalSegments = arrows,
            Remaining = [.. Enumerable.Range(0, left)],
        }));
}
