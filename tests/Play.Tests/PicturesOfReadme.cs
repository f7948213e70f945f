using QXGame;

namespace Play.Tests;

/// <summary>What the README begins with, beside the home page: "docs/first-look" makes it.</summary>
static partial class Pictures
{
    static void ReadmeBoard(Player player)
    {
        player.WaitForStart();
        ThemeManager.Instance.CurrentTheme = Theme.Light;
        player.GoToLevel(75);
        player.Wait(2);
        for (int i = 0; i < 3; i++)
            player.TapArrow(BoardPlay.FindArrow(true));
        player.Wait(0.1);
    }

    /// <summary>The coins are on their way.</summary>
    static void ReadmeWin(Player player)
    {
        player.WaitForStart();
        player.GoToLevel(75);
        player.ClearBoard();
        player.Wait(5);
    }
}
