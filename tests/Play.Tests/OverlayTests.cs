/*
 * Tests the overlays that lie over the running game: the registered lines, the frame count and the
 * coloured frame meter. Both tests start a Player, switch an overlay on, let a little more than a
 * second pass, and read the text nodes by their paths. Then they switch an overlay off and expect
 * its node to be gone.
 */
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

public class OverlayTests
{
    [Fact]
    public void LinesOverTheGameShowWhatIsRegisteredAndHowManyFramesThereAre()
    {
        using var player = new Player("--screen 720x1600");
        player.GoToLevel(3);
        TimeGUIView.Register("A", static () => "First");
        TimeGUIView.Register("B", static () => throw new InvalidOperationException("Gone"));
        // The key "A" comes a second time, so its new text must take the place of "First" without
        // adding a line.
        TimeGUIView.Register("A", static () => "Second");
        Assert.Null(Scene.Find("[TimeGUIView]"));
        TimeGUIView.Visible = FPSGUIView.Visible = true;
        player.Wait(1.1);
        var lines = Player.Find("[TimeGUIView]/box/text")!.Get<Text>()!;
        Assert.Equal(24, lines.Size);
        // "B" throws, and its message "Gone" stands where its text would be, so one failing line
        // must not take the others down.
        Assert.EndsWith("Second\nB: Gone", lines.Value);
        Assert.Equal("FPS: 60.00", Player.Read("[FPSGUIView]/box/text"));
        TimeGUIView.Visible = false;
        Assert.Null(Player.Find("[TimeGUIView]"));
    }

    [Theory]
    [InlineData(60, "FPS:60.0", "#00FF00")]
    [InlineData(50, "FPS:50.0", "#FFFF00")]
    [InlineData(25, "FPS:25.0", "#FF0000")]
    public void TheFrameMeterSaysByItsColourHowSmoothlyTheGameRuns(int frames, string shown, string color)
    {
        using var player = new Player(frameRate: frames);
        player.WaitForStart();
        new Node("meter").Add<FPS>();
        player.Wait(1.2);
        var label = Player.Find("FPS/box/text")!.Get<Text>()!;
        Assert.Equal((shown, Color.Parse(color), 57), (label.Value, label.Color, label.Size));
        FPS.Enable = false;
        Assert.Null(Player.Find("FPS"));
    }
}
