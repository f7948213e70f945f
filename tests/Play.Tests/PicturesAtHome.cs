/*
 * Plays up to the home page, its settings and the notices about saved progress. Home opens the
 * page with a theme and a level and waits until it has settled; Settings goes on from there with a
 * tap, and SettingsFull adds what the page does not show by itself. Whatever a page reads while it
 * opens, such as the language, the SDK's details or the remote config, is set before these helpers
 * are called.
 */
using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>What is seen between levels.</summary>
static partial class Pictures
{
    static void HomeDark(Player player) => Home(player, Theme.Dark, level: 42);

    static void HomeLight(Player player) => Home(player, Theme.Light, level: 42);

    static void HomeHard(Player player) => Home(player, Theme.Dark, level: 43);

    static void HomeSuperHard(Player player) => Home(player, Theme.Light, level: 45);

    /// <summary>Of a new player, who has no daily levels yet.</summary>
    static void HomeLocked(Player player) => Home(player, Theme.Light, level: 4);

    static void HomeArabic(Player player)
    {
        Localization.Language = "ar";
        Home(player, Theme.Dark, level: 43);
    }

    static void SettingsChinese(Player player)
    {
        Localization.Language = "zh-CN";
        SettingsFull(player);
    }

    static void ProgressRestored(Player player) => Tell(player, QxTranslationKey.ProgressRestored, "en");

    static void ProgressUnreadableArabic(Player player) => Tell(player, QxTranslationKey.ProgressUnreadable, "ar");

    static void ProgressUnsavedChinese(Player player) => Tell(player, QxTranslationKey.ProgressUnsaved, "zh-CN");

    /// <summary>
    /// The language comes first, because the notice is translated here, at the call, and not by the
    /// popup later.
    /// </summary>
    static void Tell(Player player, string text, string language)
    {
        Localization.Language = language;
        HomeScene.Open(player);
        App.UI.OpenSync<NotificationPopup>(App.Language.Translate(text), 4f);
        player.Wait(1);
    }

    static void HomeEntry(Player player)
    {
        HomeScene.Open(player);
        // HomeEntry stops after 0.12 seconds, while the page is still coming in; Home waits a
        // whole second for the same page.
        player.Wait(0.12);
    }

    static void Home(Player player, Theme theme, int level)
    {
        HomeScene.Open(player, theme, level);
        player.Wait(1);
    }

    static void SettingsDark(Player player) => Settings(player, Theme.Dark);

    static void SettingsLight(Player player) => Settings(player, Theme.Light);

    /// <summary>With everything that the page can offer.</summary>
    static void SettingsFull(Player player)
    {
        // Details and config are filled in before Settings opens the page.
        PelkoSdk.Details = new AppDetails { PolicyUrl = "https://example.com/privacy", TermsUrl = "https://example.com/terms", EmailUrl = "help@example.com" };
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().enable_bgm = true;
        Settings(player, Theme.Dark);
        const string Rows = "root/safe_area/content_safe_area/scr_main/Viewport/Content/rect_top_content/";
        // These rows are switched on after the page has opened, since GetUI has no view to give
        // before. Should a row be renamed, the "!" lets a null through, the assignment throws, and
        // PlayUpTo reports the picture as failed.
        foreach (var later in new[] { "achievements", "img_group_achieve" })
            App.UI.GetUI<SettingsView>()!.FindChild(Rows + later)!.Active = true;
        player.Tap("btn_bgm");
        player.Wait(0.5);
    }

    /// <summary>
    /// Goes through Home, so the tap on the button comes a second after the page was opened.
    /// </summary>
    static void Settings(Player player, Theme theme)
    {
        Home(player, theme, level: 2);
        player.Tap("btn_settings");
        player.Wait(1);
    }
}
