using Engine.Tests;
using TQ;

namespace Framework.Tests;

public sealed class DragTriggerTests : CanvasGame
{
    /// <summary>The list stands first on its node, and the whole drag must reach it: it comes back only when it is let go.</summary>
    [Fact]
    public void ListenersForDragsHearThemBesideAListThatScrolls()
    {
        List<string> told = [];
        var list = Show("""
            <Node name="list">
              <Rect size="400"/> <Image/> <ScrollView content="@./content"/>
              <Node name="content"> <Rect size="400"/> </Node>
            </Node>
            """).Find("list")!;
        Listen<DragEndTrigger>("end");
        Listen<DragTrigger>("drag");
        Listen<DragBeginTrigger>("begin");
        float top = 0;
        Utility.UIButton.AddEventTriggerListener<DragTrigger>(list, () => top = list.Find("content")!.LocalPosition.Y);
        Drag(new(540, 960), new(540, 1060), new(540, 1160));
        Assert.Equal(["begin", "drag", "drag", "end"], told);
        Assert.True(top > 20);
        Frames(120);
        Assert.Equal(0, list.Find("content")!.LocalPosition.Y, 0.01f);

        void Listen<T>(string name) where T : EventTrigger, new() => Utility.UIButton.AddEventTriggerListener<T>(list, () => told.Add(name));
    }
}
