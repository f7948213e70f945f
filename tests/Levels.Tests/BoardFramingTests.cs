using System.Drawing;
using System.Numerics;

namespace Levels.Tests;

public class BoardFramingTests
{
    /// <summary>No notch, and at the bottom a banner of 50 dp and 64 pixels.</summary>
    static readonly BoardScreen Phone = new(1080, 2340, 440, 0, 201.5f);

    [Theory]
    [InlineData(10, 10, 35.70f, 29.79f, 21.23f, 29.09f)]
    [InlineData(20, 30, 18.70f, 56.88f, 13.78f, 16.71f)]
    [InlineData(40, 60, 9.579f, 111.0f, 8.097f, 9.028f)]
    public void ABoardFillsTheView(int width, int height, float scale, float outerHalf, float enter, float end)
    {
        var framing = new BoardFraming(Boards.Level(width, height), Phone, new FramingSettings());
        Assert.Equal(scale, framing.MinGridScaler, 0.005f);
        Assert.Equal(scale, framing.EnterAnimGridScale, 0.005f);
        Assert.Equal(outerHalf, framing.BoardOutRect.Width / 2, 0.05f);
        Assert.Equal(160, framing.MaxGridScaler);

        framing = new BoardFraming(Boards.Level(width, height), Phone, new FramingSettings { Gap = 20, AnimationGap = 60 });
        Assert.Equal((enter, end), (MathF.Round(framing.EnterAnimGridScale, enter < 10 ? 3 : 2), MathF.Round(framing.EndAnimGridScale, end < 10 ? 3 : 2)));
        framing.ReadjustMinGridScaler();
        Assert.Equal(framing.EnterAnimGridScale, framing.MinGridScaler);
    }

    [Fact]
    public void ASmallBoardOnALargeScreenNeverZooms()
    {
        var framing = new BoardFraming(Boards.Level(2, 2), new BoardScreen(4000, 4000, 160, 0, 0), new FramingSettings());

        Assert.Equal(1, framing.TypeOfBoardSize);
        Assert.Equal((160, 160, 160), (framing.MinGridScaler, framing.EnterAnimGridScale, framing.EndAnimGridScale));
        Assert.Equal(new Vector2(0.5f, -0.5f), framing.EnterAnimFocusPos);
        Assert.Equal(new RectangleF(-1, -10, 11, 11), BoardFraming.GetBoardViewRect(Boards.Level(10, 10), 1, 1));
    }

    [Theory]
    // One arrow that can leave, its head inside the boxes of the first spot, of the middle alone, and of none; then a longer one at a spot that counts less.
    [InlineData("0,10 5,10", 9.909f, -20.601f)]
    [InlineData("25,48 25,20", 19.5f, -29.5f)]
    [InlineData("20,59 20,55", 19.5f, -29.5f)]
    [InlineData("0,10 5,10; 39,48 33,48", 9.909f, -20.601f)]
    public void ALargeBoardOpensWhereAnArrowCanLeave(string arrows, float x, float y)
    {
        var settings = new FramingSettings { EnterAnimationType = 2 };
        var framing = new BoardFraming(Boards.Level(40, 60, arrows.Split("; ")), Phone, settings);

        Assert.True(framing.HasPhase2);
        Assert.Equal((7.663f, 9.579f, 18f), (MathF.Round(framing.EnterAnimGridScale0, 3), MathF.Round(framing.EnterAnimGridScale1, 3), framing.EnterAnimGridScale2));
        Assert.True(Vector2.Distance(new(x, y), framing.EnterAnimFocusPos) < 0.002f, framing.EnterAnimFocusPos.ToString());

        var withCat = Boards.Level(40, 60, arrows.Split("; "));
        withCat.initialSprites.Add(new SpriteConfig(new(30, 30), 2));
        Assert.False(new BoardFraming(withCat, Phone, settings).HasPhase2);
    }
}
