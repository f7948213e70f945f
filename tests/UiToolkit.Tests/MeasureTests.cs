using System.Drawing;
using System.Numerics;
using Engine;
using Pelko.UI;
using Pelko.UI.Design;

namespace UiToolkit.Tests;

/// <summary>On a screen of 1080 x 1920, where a design of 1080 x 2340 keeps its widths and loses height.</summary>
public class MeasureTests : ToolkitGame
{
    const string Canvas = """
        <Node name="ui">
          <Canvas/> <CanvasScaler reference="1080 2340"/>
          <Node name="row"> <Rect size="100 234"/> <RowLayout spacing="10" padding="11 23.4 11 23.4"/> <DesignAdapter heightAspectMethod="AspectHeight" layoutVAspectMethod="AspectHeight"/> </Node>
          <Node name="outer"> <Rect/> <DesignSpec/> </Node>
          <Node name="inner">
            <Rect/>
            <DesignSpec designStructure="Nested" parentDesignSpec="@outer" nestedSpecType="AspectSpec" nestedAspectSpec.aspectRatio="2" nestedAspectSpec.relativeWidthScale="0.5">
              <DesignTargetSpec targetRectFrame="@inner/target">
                <AdaptationRule measureType="MeasureHeight" rectProperty="Height" value="100"/>
                <AdaptationRule measureType="AspectWidthSize" sizeValue="300 150"/>
                <AdaptationRule measureType="RelativeWidthRatio" rectProperty="OffsetMinX" value="100" ratio="-2"/>
              </DesignTargetSpec>
            </DesignSpec>
            <Node name="target"> <Rect pivot="1 0.5"/> </Node>
          </Node>
        </Node>
        """;

    static readonly Vector2 _design = new(1080, 2340), _screen = new(1080, 1920);

    [Theory]
    [InlineData(DesignMethod.Width, 100, 100)]
    [InlineData(DesignMethod.Height, 117, 96)]
    [InlineData(DesignMethod.Average, 117, 106.5)]
    [InlineData(DesignMethod.AbsoluteFontSize, 117, 71)]
    [InlineData(DesignMethod.WidthScale, 0.5, 540)]
    [InlineData(DesignMethod.Origin, 7, 7)]
    [InlineData(DesignMethod.StatusBarHeight, 60, 96)]
    [InlineData(DesignMethod.NavigationBarHeight, 117, 96)]
    public void EachMethodMeasuresInItsOwnWay(DesignMethod method, float design, float measured)
    {
        Restart(Stage.Settings with { Screen = new ScreenSpec(1080, 1920) { SafeArea = new RectangleF(0, 0, 1080, 1920 - 96) } });
        var metrics = new DeviceMetrics(1, _screen.Y / _design.Y, _screen, Adaptation: new SystemAdaptation(1.5f));
        Assert.Equal(measured, new DesignField(method, design).Measure(metrics), 0.01f);
    }

    [Fact]
    public void WhatIsMadeTogetherIsMeasuredTogetherAndOnce()
    {
        var design = new DesignMetrics(_design);
        var rect = design.FromFieldCenter(design.Origin(500), design.Origin(100), design.DesignWidth(200), design.DesignHeight(117));
        var sum = design.CombineAdd(design.DesignWidth(10), design.DesignWidth(20)) - design.Origin(5);
        Assert.Throws<InvalidOperationException>(() => rect.Rect);
        design.Measure(_screen);
        design.Measure(_screen * 2);
        Assert.Equal(new RectangleF(400, 52, 200, 96), rect.Rect);
        Assert.Equal(25, sum.Measure(new DeviceMetrics(1, 1, _screen)));
    }

    [Fact]
    public void AConsistentHeightKeepsTheDesignsProportions()
    {
        var measured = new DesignMetrics(_design).Measure(_screen);
        Assert.Equal((164.1f, 200f), (measured.MeasureHeight(200), measured.MeasureHeight(200, consistent: true)), Near);
    }

    [Theory]
    [InlineData(DesignFit.FitWidth, 2000, 1200, 0.5f, 800, 1733.33f)]
    [InlineData(DesignFit.FitHeight, 1080, 1920, 1, 886.15f, 1920)]
    [InlineData(DesignFit.Fill, 2000, 1200, 0.5f, 2000, 1200)]
    public void ADesignFitsIntoAScreen(DesignFit fit, float width, float height, float scale, float fittingWidth, float fittingHeight)
    {
        var fitting = new DesignMetrics(_design).AdaptiveMeasure(new(width, height), fit, scale, limitSize: 800).Size;
        Assert.Equal((fittingWidth, fittingHeight), (fitting.X, fitting.Y), Near);
    }

    [Fact]
    public void LayoutsFollowTheCanvas()
    {
        var canvas = Template.Parse(Canvas, "ui").Instantiate();
        var row = canvas.Find("row")!;
        Assert.Equal((100f, 192f), (row.Rect!.Width, row.Rect.Height), Near);
        Assert.Equal(new Vector4(11, 19, 11, 19), row.Get<RowLayout>()!.padding);
        row.Active = false;
        row.Active = true;
        Assert.Equal((10f, 19f), (row.Get<RowLayout>()!.spacing, row.Get<RowLayout>()!.padding.Y));
        row.Get<DesignAdapter>()!.ResetToOriginal();
        Assert.Equal(234, row.Rect.Height);

        // Half of the outer width, 540 of 540 units: nothing is scaled.
        var target = canvas.Find("inner/target")!.Rect!;
        Assert.Equal((200f, 150f, -200f), (target.Width, target.Height, target.OffsetMin.X), Near);
    }

    static bool Near((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < 0.01f && MathF.Abs(a.Item2 - b.Item2) < 0.01f;

    static bool Near((float, float, float) a, (float, float, float) b) => Near((a.Item1, a.Item2), (b.Item1, b.Item2)) && MathF.Abs(a.Item3 - b.Item3) < 0.01f;
}
