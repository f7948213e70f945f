using Engine;
using QXGame;

namespace Play.Tests;

public class RestTests
{
    [Fact]
    public void ScreensOnWhichNothingMovesAreNotDrawn()
    {
        using var player = new Player();
        // The first two levels show a moving hand.
        player.GoToLevel(3);
        player.Wait(3);
        Assert.Equal((0, 0), Rest());
        // A cat breathes, at half the rate of frames.
        player.GoToLevel(15);
        player.Wait(8);
        Assert.Equal(30, Rest().Pictures);
        HomeScene.Open(player);
        player.Wait(3);
        Assert.Equal((0, 0), Rest());
        QxDebug.ShowPanel();
        player.Tap("tabs/Camera");
        player.Wait(1);
        Assert.Equal((0, 0), Rest());
        foreach (var row in new[] { "PageDescription", "CameraMoveDamp" })
            player.Hold(row);
        player.Tap("Workbench/panel/safe_area/btn_close");
        player.Wait(1);
        Assert.Equal((0, 0), Rest());
    }

    /// <summary>Counts the pictures of a second and the bytes that its quietest frame allocates.</summary>
    static (int Pictures, long Bytes) Rest()
    {
        int pictures = 0;
        long least = long.MaxValue;
        Action count = () => pictures++;
        Stage.Current.Step(1 / 60.0, count);
        pictures = 0;
        for (int i = 0; i < 60; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Current.Step(1 / 60.0, count);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return (pictures, least);
    }
}
