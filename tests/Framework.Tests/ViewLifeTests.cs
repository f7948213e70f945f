using TQ;

namespace Framework.Tests;

public class ViewLifeTests : TestApp
{
    public ViewLifeTests()
    {
        TestViews.Write(Asset);
        StartGame();
        App.Event.AddEvent(Define.Event.OnUIViewShowAtTop, (string name) => TestViews.Tell($"at top {name}"));
    }

    List<string> Told => TestViews.Told;

    [Fact]
    public void AViewIsSetUpWhileItOpensAndFilledBeforeItsFirstFrame()
    {
        var view = App.UI.OpenSync<ToldView>(5, null)!;
        Assert.Contains("更新 界面参数 {5} {}", Lines);
        App.UI.OpenSync<ToldView>();
        Assert.Equal(["create 5,", "logic init", "bind root"], Told);
        Assert.NotNull(view.Controller);

        Told.Clear();
        Frames();
        Assert.Equal(["screen", "logic before start", "events", "logic enter", "at top ToldView", "logic update"], Told[..6]);
        Assert.NotNull(view.Root!.Get<SafeAreaSizer>());
    }

    [Fact]
    public void OpeningAgainRefreshesAndKeepsTheArgumentsUnlessThereAreNewOnes()
    {
        var view = App.UI.OpenSync<ToldView>(5)!;
        Frames();
        Told.Clear();
        Lines.Clear();
        Assert.Same(view, App.UI.OpenSync<ToldView>());
        Assert.Equal(["screen", "logic refresh", "at top ToldView"], Told);
        Assert.Contains("更新 界面参数", Lines);
        Assert.Equal(5, Assert.Single(view.Arguments));
        App.UI.OpenSync<ToldView>(6);
        Assert.Equal(6, Assert.Single(view.Arguments));
    }

    [Fact]
    public void HidingAndClosingReachTheLogicAndDropAllHandlers()
    {
        App.UI.OpenSync<ToldView>();
        Frames();
        Told.Clear();
        App.UI.OpenSync<OtherBase>();
        App.UI.Close<OtherBase>();
        Assert.Equal(["logic disable", "screen", "logic refresh", "at top ToldView", "logic enable"], Told);

        Told.Clear();
        App.Event.DispatchEvent("ping");
        App.UI.Close<ToldView>(() => TestViews.Tell("callback"));
        Frames();
        App.Event.DispatchEvent("ping");
        Assert.Equal(["logic ping", "view ping", "logic exit", "callback", "logic disable", "logic destroy"], Told);
        Assert.Null(App.UI.GetUI<ToldView>());
    }

    [Fact]
    public void TheBackKeyAsksTheTopmostViewThatIsShown()
    {
        App.UI.CloseTop();
        App.UI.OpenSync<ToldView>();
        App.UI.OpenSync<OtherPopup>()!.Node.Active = false;
        Told.Clear();
        App.UI.CloseTop();
        Assert.Equal(["logic back"], Told);
        Assert.Same(App.UI.GetUI<ToldView>(), App.UI.GetTopUI());
        Assert.False(App.UI.IsShowUIByLayer(UILayer.PopupLayer));
        Assert.True(App.UI.IsShowUIByLayers([UILayer.PopupLayer, UILayer.BaseLayer]));
    }
}
