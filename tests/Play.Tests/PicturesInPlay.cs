/*
 * Plays up to moments of a level: the board itself, a lost life, the popups after losing, and the
 * win. The helpers build on one another: GiveUp starts with Lose, and Lose and LoseLife start with
 * PlayLevel. StartHardLevel and Win begin at the first board instead. Where a popup is wanted, See
 * comes before the last Wait, so the wait counts from the popup's appearance and not from the tap
 * that led to it.
 */
using Levels;
using QXGame;

namespace Play.Tests;

/// <summary>What is seen in play.</summary>
static partial class Pictures
{
    static void LevelDark(Player player) => PlayLevel(player, Theme.Dark);

    static void LevelLight(Player player) => PlayLevel(player, Theme.Light);

    static void LevelRays(Player player)
    {
        PlayLevel(player, Theme.Dark);
        player.Tap("btn_hash");
        player.Wait(0.2);
    }

    /// <summary>
    /// The same moment as LevelRays; the end of its name alone makes Make save it with the wide
    /// window. WinWide and WinDark differ in the same way.
    /// </summary>
    static void LevelRaysWide(Player player) => LevelRays(player);

    static void DifficultyDark(Player player) => StartHardLevel(player, Theme.Dark, LevelDifficulty.Hard);

    static void DifficultyLight(Player player) => StartHardLevel(player, Theme.Light, LevelDifficulty.SuperHard);

    static void LifeLostDark(Player player) => LoseLife(player, Theme.Dark);

    static void LifeLostLight(Player player) => LoseLife(player, Theme.Light);

    static void ReviveDark(Player player) => Lose(player, Theme.Dark);

    static void ReviveLight(Player player) => Lose(player, Theme.Light);

    static void RestartDark(Player player) => GiveUp(player, Theme.Dark);

    static void RestartLight(Player player) => GiveUp(player, Theme.Light);

    static void WinDark(Player player) => Win(player, Theme.Dark);

    static void WinLight(Player player) => Win(player, Theme.Light);

    static void WinWide(Player player) => Win(player, Theme.Dark);

    static void PlayLevel(Player player, Theme theme)
    {
        // The level is entered first and the theme set on the running board. The three seconds at
        // the end cover both, and the hint event as well.
        player.GoToHardLevel(LevelDifficulty.Hard);
        ThemeManager.Instance.CurrentTheme = theme;
        GameEvent.LevelInGameHint.Raise(true, false);
        player.Wait(3);
    }

    static void StartHardLevel(Player player, Theme theme, LevelDifficulty difficulty)
    {
        player.WaitForBoard();
        ThemeManager.Instance.CurrentTheme = theme;
        player.StartHardLevel(difficulty);
        player.See("LevelDifficultyEffectPopup");
        player.Wait(1.5);
    }

    static void LoseLife(Player player, Theme theme)
    {
        PlayLevel(player, theme);
        // FindArrow(false) gives an arrow that is blocked, and tapping it costs the life.
        player.TapArrow(BoardPlay.FindArrow(false));
        player.See("FrameEffectPopup");
        player.Wait(0.45);
    }

    static void Lose(Player player, Theme theme)
    {
        PlayLevel(player, theme);
        player.LoseLevel();
        player.See("LevelFailedPopup");
        player.Wait(0.5);
    }

    static void GiveUp(Player player, Theme theme)
    {
        Lose(player, theme);
        // The path begins with the popup's name, so that no other btn_close can be meant.
        player.Tap("LevelFailedPopup/root/content/btn_close");
        player.See("LevelRestartPopup");
        player.Wait(0.5);
    }

    static void Win(Player player, Theme theme)
    {
        player.WaitForBoard();
        ThemeManager.Instance.CurrentTheme = theme;
        player.ClearBoard();
        // The effect is caught 0.95 seconds after it was seen, so a change to its timing changes
        // the picture.
        player.See("LevelSuccessEffectPopup");
        player.Wait(0.95);
    }
}
