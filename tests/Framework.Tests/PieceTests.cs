/*
 * Checks which items a grid list asks for and how several pointer listeners share one button, both
 * through lines gathered in a list. The first test builds the list from a template, moves it and
 * reads back index, row and column. The second hangs triggers on a button and forwards pointer
 * events to it by hand. xUnit makes a new instance per test, so the gathered lines start empty.
 */
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

/// <summary>Ready-made behaviour for lists and touches.</summary>
public sealed class PieceTests : TestGame
{
    readonly List<string> _told = [];

    /// <summary>
    /// The template below names LoopGridList, so its assembly is registered before the first Parse.
    /// </summary>
    static PieceTests() => Template.Register(typeof(LoopList).Assembly);

    [Fact]
    public void AListOfColumnsAsksForItsItemsByRowAndColumn()
    {
        var list = Template.Parse("""
            <Node name="list">
              <Rect size="300 200"/>
              <ScrollView content="@./content"/>
              <ListView template="@./content/item" columns="3"/>
              <LoopGridList/>
              <Node name="content"> <Rect anchors="0 1 1 1" pivot="0.5 1"/> <Node name="item"> <Rect size="100 100"/> </Node> </Node>
            </Node>
            """, "list").Instantiate().Get<LoopGridList>()!;
        list.Init(100, (index, row, column, _) => _told.Add($"{index}: {row} {column}"));
        // With 3 columns, item 5 is at row 5 / 3 = 1 and column 5 % 3 = 2.
        Assert.Contains("5: 1 2", _told);
        _told.Clear();
        // An unchanged count and the indices just outside 0 to 99 must not ask for items again.
        list.SetItemCount(100);
        list.GoToIndex(-1);
        list.GoToIndex(100);
        Assert.Empty(_told);
        list.GoToIndex(50);
        Assert.Contains("50: 16 2", _told);
        // Four items fill row 0 and begin row 1, so the last one asked for is index 3 at column 0.
        list.SetItemCount(4, resetPos: true);
        Assert.Equal("3: 1 0", _told[^1]);
    }

    [Fact]
    public void ListenersForTouchesLeaveThemToOthersToo()
    {
        var button = new Node("button");
        button.Add<Button>();
        Utility.UIButton.BtnTriggerPreCallback = (sound, vibration) => _told.Add($"{sound} {vibration}");
        Listen<PointerDownTrigger>("down");
        Listen<PointerDownTrigger>("again");
        Listen<PointerUpTrigger>("up");
        Listen<PointerClickTrigger>("click");
        Frames();
        Pointers.Forward<IPointerDown>(button, static handler => handler.OnPointerDown(new PointerEvent()));
        // Two down listeners carry the same press scale, yet the result is 0.5 and not 0.25.
        Assert.Equal(0.5f, button.LocalScale.X);
        Pointers.Forward<IPointerUp>(button, static handler => handler.OnPointerUp(new PointerEvent()));
        Assert.Equal(1, button.LocalScale.X);
        Utility.UIButton.AddButtonListener(button, () => _told.Add("own"));
        Pointers.Forward<IPointerClick>(button, static handler => handler.OnPointerClick(new PointerEvent()));
        Assert.Equal(["down", "again", "up", "click", "own"], _told.Where(static line => line != "NormalClick Success"));
        // Five names plus four notices: the trigger callback runs for the four triggers, not for
        // the listener added by AddButtonListener.
        Assert.Equal(9, _told.Count);

        void Listen<T>(string name) where T : EventTrigger, new() => Utility.UIButton.AddEventTriggerListener<T>(
            button, () => _told.Add(name), vibrationType: Utility.BtnVibrationType.Success, pressScale: 0.5f);
    }
}
