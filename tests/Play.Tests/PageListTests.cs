/*
 * Tests that a PageList keeps its dots in step with the pages of a ListView and that a dot leads
 * to its page. The page is parsed from the text below and put into the running game's UI. There
 * the test changes the page count, taps a dot and looks at which dot is selected.
 */
using Engine;
using TQ;

namespace Play.Tests;

public class PageListTests
{
    const string Pages = """
        <Node name="pages">
          <Rect size="600 400"/>
          <EmptyImage/>
          <ScrollView horizontal="true" vertical="false" content="@./content"/>
          <ListView template="@./content/page" snaps="true"/>
          <PageList dotTemplate="@./dots/dot" dotsTurn="true"/>
          <Node name="content"> <Rect anchors="0 0 0 1" pivot="0 0.5"/> <Node name="page"> <Rect anchors="0 0 1 1"/> </Node> </Node>
          <Node name="dots">
            <Rect position="0 -300" size="600 60"/>
            <RowLayout spacing="20"/>
            <Node name="dot"> <Rect size="60 60"/> <EmptyImage/> <Button/> <Node name="DotNormal"/> <Node name="DotSelect"/> </Node>
          </Node>
        </Node>
        """;

    [Fact]
    public void EachPageHasADotThatLeadsToIt()
    {
        using var player = new Player();
        player.GoToLevel(3);
        var pages = Template.Parse(Pages, "pages").Instantiate(Scene.Find("UIRoot/Root"));
        var list = pages.Get<ListView>()!;
        // Four pages come first and then three, so that the second ResetDots has a dot to take
        // away: dot3 must be gone at the end, while dot0 to dot2 remain.
        list.Count = 4;
        pages.Get<PageList>()!.ResetDots();
        list.Count = 3;
        pages.Get<PageList>()!.ResetDots();
        player.Step();
        Assert.Equal([0], Selected());
        player.Tap("dot2");
        player.Wait(2);
        Assert.Equal((2, null), (list.Current, Player.Find("dot3")));
        Assert.Equal([2], Selected());

        // A dot counts as selected when its DotSelect node is found. The result is a list of page
        // numbers, so two selected dots, or none, fail the test as well as a wrong one.
        IEnumerable<int> Selected() => Enumerable.Range(0, 3).Where(static page => Player.Find($"dot{page}/DotSelect") is not null);
    }
}
