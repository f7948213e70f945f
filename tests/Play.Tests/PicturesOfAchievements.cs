/*
 * Plays up to the page of achievements for players who have come differently far. ShowAchievements
 * enters a level, sets the theme, gives the game service its progress and only then opens the
 * page, which shows that progress. The language, where it matters, is set before all this.
 */
using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The page of achievements.</summary>
static partial class Pictures
{
    static void AchievementsDark(Player player) => ShowAchievements(player, Theme.Dark, 42);

    static void AchievementsLight(Player player) => ShowAchievements(player, Theme.Light, 42);

    /// <summary>Of a player who has only begun.</summary>
    static void AchievementsAtFirst(Player player) => ShowAchievements(player, Theme.Dark, 3);

    static void AchievementsArabic(Player player)
    {
        Localization.Language = "ar";
        ShowAchievements(player, Theme.Light, 120);
    }

    /// <summary>Its lower end, where the thread of the hardest levels runs.</summary>
    static void AchievementsLast(Player player)
    {
        ShowAchievements(player, Theme.Light, 42);
        // Scrolled after the page is open, as its view does not exist earlier; the two steps let
        // the new place be drawn.
        App.UI.GetUI<AchievementsView>()!.Node.GetAll<ScrollView>()[0].Place = new(0, 1);
        player.Step(2);
    }

    static void ShowAchievements(Player player, Theme theme, int levels)
    {
        player.GoToLevel(3);
        ThemeManager.Instance.CurrentTheme = theme;
        // Achievements of the Levels group get the given number, the others 3: with 42, the levels
        // stand at 42 and the rest at 3. Second_Chance is left out and gets no progress here.
        PelkoSdk.PelkoRoot.ObtainPackage<GameServicePackage>()!.Service.Advance([.. Achievements.AllAchievements
            .Where(static achievement => achievement.Id != "Second_Chance")
            .Select(achievement => new AchievementStep(achievement, achievement.GroupId == Achievements.Levels ? levels : 3))]);
        AchievementsManager.Instance.ShowAchievementUI();
        player.See("AchievementNext");
        player.Wait(1);
    }
}
