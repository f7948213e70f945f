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
        // A cat breathes, at half the rate of frames, and now and then its drawing gets sharper.
        player.GoToLevel(15);
        var strip = player.SeeStrip();
        player.Wait(8);
        Assert.InRange(Rest().Pictures, 30, 40);
        HomeScene.Open(player);
        player.SeeStrip(strip);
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
        using var surface = new OffscreenSurface(108, 192);
        int pictures = 0;
        long least = long.MaxValue;
        Action draw = () =>
        {
            Stage.Current.Paint(surface.Canvas, surface.Width, surface.Height);
            pictures++;
        };
        // The board's picture asks for some more until it is at rest.
        for (int i = 0; i < 20; i++)
            Stage.Current.Step(1 / 60.0, draw);
        pictures = 0;
        for (int i = 0; i < 60; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Current.Step(1 / 60.0, draw);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return (pictures, least);
    }
}
