using Engine;
using Pelko.UI;

namespace UiToolkit.Tests;

public class FlexTests : ToolkitGame
{
    [Theory]
    [InlineData(MainAxisAlignment.Start, 5, 0, 55, 110)]
    [InlineData(MainAxisAlignment.Center, 5, 70, 125, 180)]
    [InlineData(MainAxisAlignment.End, 5, 140, 195, 250)]
    [InlineData(MainAxisAlignment.SpaceBetween, 5, 0, 125, 250)]
    [InlineData(MainAxisAlignment.SpaceAround, 0, 25, 125, 225)]
    [InlineData(MainAxisAlignment.SpaceEvenly, 5, 35, 125, 215)]
    public void ARowSpreadsItsChildren(MainAxisAlignment alignment, float spacing, float first, float second, float third)
    {
        var row = Make<FlexibleRow>(0, 0, 0);
        row.Spacing = spacing;
        row.mainAxisAlignment = alignment;
        Assert.Equal([first, second, third], row.Node.Children.Select(static child => child.Rect!.AnchoredPosition.X));
    }

    [Fact]
    public void WeightsShareWhatIsLeft()
    {
        var row = Make<FlexibleRow>(0, 1, 2);
        row.Spacing = 10;
        Assert.Equal([50, 76.67f, 153.33f], Widths());
        row.Node.Children[2].Get<FlexChild>()!.Weight = 1;
        Assert.Equal([50, 115, 115], Widths());
        row.Node.Rect!.SetSize(50, 100);
        Frames();
        Assert.Equal([50, 0, 0], Widths());

        float[] Widths() => [.. row.Node.Children.Select(static child => MathF.Round(child.Rect!.Width, 2))];
    }

    [Fact]
    public void AColumnRunsFromTheTopAndStretchesAcross()
    {
        var column = Make<FlexibleColumn>(0, 0);
        column.crossAxisAlignment = CrossAxisAlignment.Stretch;
        Assert.Equal([(300f, 30f), (300f, 5f)], column.Node.Children.Select(static child => (child.Rect!.Width, child.Rect.AnchoredPosition.Y)));
    }

    [Fact]
    public void ASizeFollowsItsContentUpToALimitAndIsTold()
    {
        var row = Template.Parse("""
            <Node name="row">
              <Rect/> <RowLayout/> <UIContentSizeFitter maxWidth="250"/>
              <Node name="spacer"> <Rect/> <UISpacer/> </Node>
              <Node name="child"> <Rect size="50 20"/> </Node>
            </Node>
            """, "row").Instantiate();
        List<(float, float)> told = [];
        row.Get<UIContentSizeFitter>()!.OnSizeChanged += (width, height) => told.Add((width, height));
        Assert.Equal(150, row.Rect!.Width);
        foreach (float width in new[] { 100, 120, 300, 400 })
        {
            row.Find<UISpacer>("spacer")!.PreferredWidth = width;
            Frames();
        }
        row.Get<UIContentSizeFitter>()!.maxWidth = 200;
        Frames();
        Assert.Equal([(150, 20), (170, 20), (250, 20), (200, 20)], told);
    }

    /// <summary>300 x 100, with a child of 50 x 20 for each weight.</summary>
    static T Make<T>(params float[] weights) where T : FlexibleLine, new()
    {
        var line = new Node("line");
        line.Add<Rect>().SetSize(300, 100);
        foreach (float weight in weights)
        {
            var child = new Node("child", line);
            child.Add<Rect>().SetSize(50, 20);
            child.Add<FlexChild>()._weight = weight;
        }
        return line.Add<T>();
    }
}
