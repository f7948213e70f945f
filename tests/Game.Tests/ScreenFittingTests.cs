using System.Drawing;
using System.Globalization;
using Engine;
using QXGame;

namespace Game.Tests;

public class ScreenFittingTests
{
    [Theory]
    [InlineData(1080, 1920, false, 0)]
    [InlineData(1080, 2340, false, 0)]
    [InlineData(1440, 2160, false, 0)]
    [InlineData(1440, 2160, true, 1)]
    [InlineData(1080, 1920, true, 1)]
    [InlineData(1536, 2048, false, 1)]
    public void TabletsAndClearlyWiderScreensKeepTheHeight(int width, int height, bool isTablet, float match)
    {
        using var game = new BareGame(new ScreenSpec(width, height) { IsTablet = isTablet });
        Assert.Equal(match, new QxReferenceResolution().GetMatch(width, height));
    }

    [Theory]
    [InlineData(40, 30, 24, 30)]
    [InlineData(10, 10, 0, 10)]
    public void SmallNotchesTakeNoRoom(float notch, float bar, float top, float bottom)
    {
        using var game = new BareGame(new ScreenSpec { SafeArea = new RectangleF(0, bar, 1080, 1920 - bar - notch) });
        var root = MakeRoot();
        var background = AddStretched("background", root);
        background.Node.Add<RevertAdaptComp>();

        var sizer = root.Add<QxSafeAreaSizer>();
        game.Step();

        Assert.Equal((top, bottom), (sizer.GetTopVal(), sizer.GetBottomVal()));
        Assert.Equal(1920 + top, background.Height);
    }

    [Fact]
    public void TabletsLeaveWideMargins()
    {
        using var game = new BareGame(new ScreenSpec { IsTablet = true });
        Assert.Equal(1080 * 0.109375f, MakeRoot().Add<QxSafeAreaSizer>().Padding);
    }

    [Theory]
    [InlineData("en-GB", 20250307, "07/03")]
    [InlineData("en-US", 20250307, "03/07")]
    [InlineData("en-US", 20251231, "12/31")]
    public void DaysAreWrittenInTheLanguagesOrder(string culture, int dateKey, string text)
    {
        var former = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        Assert.Equal(text, UIUtil.FormatDailyDate(dateKey));
        CultureInfo.CurrentCulture = former;
    }

    static Node MakeRoot()
    {
        var canvas = new Node("UIRoot");
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        return AddStretched("root", canvas).Node;
    }

    static Rect AddStretched(string name, Node parent)
    {
        var rect = new Node(name, parent).Add<Rect>();
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (new(0, 0), new(1, 1), new(0, 0));
        return rect;
    }
}
