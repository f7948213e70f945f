using System.Numerics;
using Engine;
using Pelko.VFX;

namespace UiToolkit.Tests;

/// <summary>Has a way of its own to do all that a flying thing does.</summary>
public sealed class Paper : FlyingItemBase
{
    public static List<string> Told { get; } = [];

    protected override void Init() => Told.Add("made");

    protected override void OnMoveStart() => Told.Add($"flies for {FlyingTime}");

    protected override Tween OnItemMoving(Vector2[] path, Ease ease) => itemObj.MoveTo(path[^1], FlyingTime / 2);

    protected override void OnMoveEnd() => Told.Add($"at {itemObj.Position.X}");
}

public sealed class FlyingTests : ToolkitGame
{
    [Fact]
    public void AHostsOwnThingsFlyInTheirOwnWay()
    {
        Paper.Told.Clear();
        var controller = Template.Parse("""
            <Node name="controller">
              <FlyingItemController itemTemplate="@./item" flyingTime="2"/>
              <Node name="item" active="false"> <Paper itemObj="@./sheet"/> <Node name="sheet"/> </Node>
            </Node>
            """, "controller").Instantiate().Get<FlyingItemController>()!;
        for (int flight = 0; flight < 2; flight++)
        {
            Assert.Same(controller, controller.StartFlying(1, new Vector2(5, 0), Ease.Linear, () => Paper.Told.Add("arrived")));
            controller.Delay(0.5f, () => Paper.Told.Add("half way"));
            Frames(90);
        }
        string[] flown = ["flies for 2", "half way", "at 5", "arrived"];
        Assert.Equal(["made", .. flown, .. flown], Paper.Told);
    }
}
