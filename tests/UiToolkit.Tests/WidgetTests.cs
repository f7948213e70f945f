using Engine;
using Pelko.UI;

namespace UiToolkit.Tests;

public class WidgetTests : ToolkitGame
{
    internal const string Text = """
        <Node name="text">
          <Rect size="400 0"/>
          <AutoSizeText fontSize="40" lineSpacing="1" maxLine="2" lineHeight="50"/>
          <Node name="text"> <Rect anchors="0 0.5 1 0.5"/> <Text/> <ContentSize horizontal="false"/> <FontFamilyAdapter/> </Node>
        </Node>
        """;

    internal const string Button = """
        <Node name="button">
          <Rect size="600 100"/> <Image/> <Button/> <PelkoButton/>
          <Node name="group">
            <Rect anchors="0 0 1 1"/> <RowLayout/>
            <Node name="leading"> <Rect size="60 60"/> <Image/> </Node>
            <Node name="before_action"> <Rect/> </Node>
            <Node name="action"> <Rect/> <Node name="text"> <Rect/> <Text wraps="false"/> <ContentSize/> </Node> </Node>
            <Node name="before_trailing"> <Rect/> </Node>
            <Node name="trailing"> <Rect size="60 60"/> <Image/> </Node>
            <Node name="before_info"> <Rect/> </Node>
            <Node name="info"> <Rect/> <Node name="text"> <Rect/> <Text wraps="false"/> <ContentSize/> </Node> </Node>
          </Node>
        </Node>
        """;

    const string Navigation = """
        <Node name="bar">
          <Rect size="700 100"/> <NavigationBar/>
          <Node name="items"> <Rect anchors="0 0 1 1"/> <FlexibleRow _spacing="0"/> </Node>
          <Node name="item" active="false">
            <Rect/> <EmptyImage/> <Button/> <FlexChild _weight="1"/> <NavigationBarItemView/>
            <Node name="background"> <Rect/> <Image/> </Node>
            <Node name="content"> <Rect/> <FlexibleColumn/> <Node name="icon"> <Rect/> <Image/> </Node> <Node name="title"> <Rect/> <Text/> </Node> </Node>
          </Node>
          <Node name="divider" active="false"> <Rect size="0 1"/> <Image/> <NavigationBarItemDivider/> </Node>
        </Node>
        """;

    const string Icon = """{ "size": [60, 60], "fill": "#FFFFFF", "radius": 10 }""";

    public WidgetTests()
    {
        Asset("Resources/PelkoTheme.json", """{ "themes": ["Only"], "currentThemeName": "Only" }""");
        Asset("Resources/Only.json", """{ "name": "Only", "buttonScheme": [{ "id": "Primary", "activeDecorator": { "backgroundImagePath": "icon", "backgroundColor": "#112233" } }] }""");
        Asset("Resources/icon.json", Icon);
    }

    [Theory]
    [InlineData("", 0, false)]
    [InlineData("one line", 50, false)]
    [InlineData("these are enough words for two lines", 100, false)]
    [InlineData("here are a few words more than two lines can hold, however they are broken", 100, true)]
    public void ATextGrowsLineByLineAndThenShrinks(string words, float height, bool shrinks)
    {
        var text = Make<AutoSizeText>(Text);
        text.textContentKey = words;
        Frames();
        Assert.Equal((400, height), (text.CalculatedWidth, text.CalculatedHeight));
        Assert.Equal(shrinks, text.text.leastSize > 0);
    }

    /// <summary>Gaps are wider after the first part that is seen, and only there between two that are.</summary>
    [Theory]
    [InlineData("icon", "do", "icon", "now", 24, 8, 8)]
    [InlineData("", "do", "icon", "now", 0, 24, 8)]
    [InlineData("icon", "", "icon", "", 0, 0, 0)]
    [InlineData("", "do", "", "now", 0, 0, 0)]
    public void AButtonHidesWhatHasNoContent(string leading, string action, string trailing, string info, float first, float second, float third)
    {
        var button = Make<PelkoButton>(Button);
        button.Init(new PelkoButtonProps { leadingPath = leading, actionKey = action, trailingPath = trailing, infoKey = info, styleCode = "Default:Primary" });
        button.Refresh();
        Assert.Equal([first, second, third], new[] { button.beforeActionGap, button.beforeTrailingGap, button.beforeInfoGap }.Select(static gap => gap.Node.Active ? gap.Width : 0));
        Assert.Equal([leading != "", action != "", trailing != "", info != ""], new[] { "leading", "action", "trailing", "info" }.Select(part => button.Node.Find("group/" + part)!.Active));
        Assert.Equal(Color.Parse("#112233"), button.backgroundImage.Color);
    }

    [Fact]
    public void WhatIsTooWideForAButtonShrinksAndComesBack()
    {
        var button = Make<PelkoButton>(Button);
        button.Init(new PelkoButtonProps { leadingPath = "icon", actionKey = new string('W', 20), trailingPath = "icon", infoKey = "now" });
        for (int i = 0; i < 3; i++)
            button.Refresh();
        float first = button.leadingImage.Node.Rect!.Width + button.actionRectFrame.Width;
        Assert.InRange(first, 265, 272.8f);
        button.Init(new PelkoButtonProps { leadingPath = "icon", actionKey = "W" });
        button.Refresh();
        Assert.Equal(60, button.leadingImage.Node.Rect.Width);
    }

    [Fact]
    public void OnlyTheItemThatWasTappedLastIsWideAndSaysItsName()
    {
        Asset("Resources/navigation/navigation_bar.xml", Navigation);
        List<int> tapped = [];
        var bar = NavigationBar.Create(new NavigationBarSpec
        {
            Items = [.. new[] { 7, 8, 9 }.Select(static id => new NavigationBarItem { ID = id, Title = $"{id}", Leading = "icon" })],
            OnItemSelected = tapped.Add,
        })!;
        Assert.Equal(["item_7", "divider", "item_8", "divider", "item_9"], bar._itemContainer.Children.Select(static child => child.Name));
        foreach (int id in new[] { 9, 8, 8 })
            bar.Node.Find<Button>($"items/item_{id}")!.Click();
        Assert.Equal([9, 8, 8], tapped);
        Assert.Equal([(200f, false), (300f, true), (200f, false)], bar.Node.GetAll<NavigationBarItemView>().Where(static view => view.ID > 0).Select(static view => (view.rectFrame.Width, view._txtTitle.Node.Active)));
    }

    static T Make<T>(string template) where T : class => Template.Parse(template, "widget").Instantiate().Get<T>()!;
}
