using System.Drawing;
using Engine;
using QXGame;
using Color = Engine.Color;

namespace Game.Tests;

public class DebugDrawerTests
{
    [Fact]
    public void AnAreaIsOutlinedForOneFrame()
    {
        using var game = new BareGame();
        var drawer = RuntimeDebugDrawer.Instance;
        for (int i = 0; i < 3; i++)
        {
            drawer.DrawRect(new RectangleF(1, 2, 3, 4), Color.White);
            drawer.DrawRect(new RectangleF(0, 0, 1, 1), Color.White);
            var lines = drawer.Node.Children.Select(static line => line.Get<LineRenderer>()!).ToList();
            Assert.Equal([5, 5], lines.Select(static line => line.Count));
            game.Step();
            Assert.All(lines, static line => Assert.Equal(0, line.Count));
        }
    }
}
