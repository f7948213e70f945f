using QXGame;

namespace Play.Tests;

/// <summary>What a newcomer is shown.</summary>
static partial class Pictures
{
    static void TutorialTap(Player player) => Teach(player, 1, Theme.Dark);

    static void TutorialBlocker(Player player) => Teach(player, 2, Theme.Light);

    static void TutorialRays(Player player) => Teach(player, 6, Theme.Dark);

    static void TutorialKitten(Player player) => Teach(player, 15, Theme.Light);

    static void TutorialZoom(Player player) => Teach(player, 36, Theme.Dark);

    static void Teach(Player player, int level, Theme theme)
    {
        player.WaitForStart();
        ThemeManager.Instance.CurrentTheme = theme;
        if (level > 1)
            player.GoToLevel(level);
        player.See("TutorialView");
        player.Wait(1);
    }
}
