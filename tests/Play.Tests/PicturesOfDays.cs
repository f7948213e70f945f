using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The daily challenge of somebody who plays it nearly every day.</summary>
static partial class Pictures
{
    static void CalendarDark(Player player) => Calendar(player, Theme.Dark);

    static void CalendarLight(Player player) => Calendar(player, Theme.Light);

    static void CalendarArabic(Player player)
    {
        Localization.Language = "ar";
        Calendar(player, Theme.Light);
    }

    static void CalendarTurning(Player player)
    {
        Calendar(player, Theme.Dark);
        player.Tap("btn_left");
        player.Wait(0.1);
    }

    static void TrophyDark(Player player) => Trophy(player, Theme.Dark);

    static void TrophyLight(Player player) => Trophy(player, Theme.Light);

    static void AwardsDark(Player player) => Awards(player, Theme.Dark);

    static void AwardsLight(Player player) => Awards(player, Theme.Light);

    static void AwardsArabic(Player player)
    {
        Localization.Language = "ar";
        Awards(player, Theme.Dark);
    }

    /// <summary>From the calendar into a day's level, out of it, and to the day's mark.</summary>
    static void DayPlayed(Player player)
    {
        Calendar(player, Theme.Light);
        player.Tap("trans_play/btn_play");
        Film(player, nameof(DayPlayed) + "Begin", 1.5);
        player.WaitForBoard();
        player.ClearBoard();
        player.Tap("btn_continue_overlay");
        player.Until(static () => App.UI.GetUI<DailyChallengeView>() is not null, "the calendar is back", 20);
        Film(player, nameof(DayPlayed) + "End", 1.5);
    }

    static void MonthWonDark(Player player) => WinMonth(player, Theme.Dark, nameof(MonthWonDark));

    static void MonthWonLight(Player player) => WinMonth(player, Theme.Light, nameof(MonthWonLight));

    /// <summary>The last day of a month, with a tap on "Continue" as early as one can be: from there to the trophy, and back to the calendar.</summary>
    static void WinMonth(Player player, Theme theme, string name)
    {
        player.SetClock(new DateTimeOffset(2027, 2, 28, 12, 0, 0, TimeSpan.Zero));
        HomeScene.Open(player, theme);
        DailyScene.Win(DateKeys.DaysOf(202702).Where(static day => day != 20270228));
        player.Tap("btn_daily_challenge");
        player.Wait(1);
        player.Tap("trans_play/btn_play");
        player.WaitForBoard();
        player.ClearBoard();
        player.Tap("btn_continue_overlay");
        Film(player, name, 8);
        player.Tap("btn_collect");
        Film(player, name + "End", 1);
    }

    static void Trophy(Player player, Theme theme)
    {
        Calendar(player, theme);
        App.UI.OpenSync<DailyChallengeCompletedPopup>(2027, 2);
        player.Wait(1);
    }

    static void Awards(Player player, Theme theme)
    {
        Calendar(player, theme);
        player.Tap("btn_trophy");
        player.Wait(1);
    }

    /// <summary>The 14th of March: February is complete, this month has gaps and a day half played.</summary>
    static void Calendar(Player player, Theme theme)
    {
        player.SetClock(new DateTimeOffset(2027, 3, 14, 12, 0, 0, TimeSpan.Zero));
        HomeScene.Open(player, theme);
        DailyScene.Win(DateKeys.DaysOf(202702));
        DailyScene.Win(DateKeys.DaysOf(202703).Where(static day => day % 100 is < 14 and not (4 or 7 or 11)));
        DailyScene.Begin(20270304, 40, 23);
        player.Tap("btn_daily_challenge");
        player.Wait(1);
    }
}
