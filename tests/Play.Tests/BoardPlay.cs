using QXGame;

namespace Play.Tests;

/// <summary>Plays boards as somebody who sees at once which arrow is free, and taps its head.</summary>
static class BoardPlay
{
    static LevelContext Context => LevelContext.Instance!;

    /// <summary>Waits until taps on the board count.</summary>
    public static void WaitForBoard(this Player player) =>
        player.Until(static () => LevelContext.Instance is { CanPlay: true } && !LevelWorld.Instance.IsLevelSwitching, "a level can be played");

    /// <summary>Goes to a level of the main line, counted from 1 as on the screen.</summary>
    public static void GoToLevel(this Player player, int number)
    {
        player.WaitForBoard();
        MainLineDirector.Instance.PlayLevelByIndex(number - 1);
        player.WaitForBoard();
    }

    public static void TapArrow(this Player player, int id)
    {
        var head = Context.GetPointPosition(Context.GetSegmentConfig(id)!.points[0]);
        player.Tap(LevelWorld.Instance.LevelCamera.levCamera.WorldToScreen(head));
    }

    public static int FindArrow(bool free) => Context.RemainingSegments.First(id => Context.IsSegmentRemovable(id) == free);

    /// <summary>Taps one free arrow after the other until none is left; every tap has to count.</summary>
    public static void ClearBoard(this Player player)
    {
        while (Context.RemainingSegments.Count > 0)
        {
            int free = FindArrow(true);
            player.TapArrow(free);
            Assert.DoesNotContain(free, Context.RemainingSegments);
        }
    }
}
