using System.Numerics;
using Engine;

namespace EngineTests;

public sealed class InputTests : IDisposable
{
    readonly List<string> events = [], log = [];
    readonly OffscreenHost host = new(new StageSettings(new ScreenSpec(), new Folders("", "", "")), _ => { });

    public InputTests()
    {
        EngineLog.Written += Log;
        Engine.Input.FingerDown += finger => events.Add($"down {finger.Id}");
        Engine.Input.FingerUp += finger => events.Add($"up {finger.Id} of {Engine.Input.Fingers.Count + 1}");
        Engine.Input.Zoomed += step => events.Add(FormattableString.Invariant($"zoom {step.Factor:0.00}"));
    }

    [Fact]
    public void FingerKnowsWhereItWas()
    {
        host.PointerDown(3, new Vector2(10, 10));
        host.PointerMove(3, new Vector2(12, 10));
        Steps();
        var finger = Assert.Single(Engine.Input.Fingers);
        Assert.Equal((new Vector2(10, 10), new Vector2(12, 10)), (finger.LastPosition, finger.Position));
        host.PointerMove(3, new Vector2(20, 30));
        Steps(6);
        Assert.Equal((new Vector2(20, 30), new Vector2(20, 30)), (finger.LastPosition, finger.Position));
        Assert.Equal(0.1, finger.HeldFor, 3);
    }

    [Fact]
    public void ShortestTouchLastsAFrame()
    {
        host.PointerDown(0, default);
        host.PointerUp(0, default);
        Steps();
        Assert.Single(Engine.Input.Fingers);
        Assert.Equal(["down 0"], events);
        Steps();
        Assert.Empty(Engine.Input.Fingers);
        Assert.Equal(["down 0", "up 0 of 1"], events);
    }

    [Fact]
    public void ClosingFingersGiveARatioAboveOne()
    {
        host.PointerDown(1, new Vector2(100, 0));
        host.PointerDown(2, new Vector2(300, 0));
        Steps();
        Assert.Equal(1, Engine.Input.PinchRatio);
        host.PointerMove(2, new Vector2(200, 0));
        Steps();
        Assert.Equal(2, Engine.Input.PinchRatio);
        Steps();
        Assert.Equal(1, Engine.Input.PinchRatio);
    }

    [Fact]
    public void WheelZoomsByTenPercentANotch()
    {
        host.Wheel(1, default);
        host.Wheel(-1, default);
        host.Pinch(1.5f, default);
        Steps();
        Assert.Equal(["zoom 1.10", "zoom 0.91", "zoom 1.50"], events);
    }

    [Fact]
    public void KeyGoesDownOnce()
    {
        host.KeyDown(Key.Escape);
        List<(bool, bool)> seen = [];
        var watcher = new Node().Add<Watcher>();
        watcher.Updated = () => seen.Add((Engine.Input.WentDown(Key.Escape), Engine.Input.IsDown(Key.Escape)));
        Steps(2);
        host.KeyUp(Key.Escape);
        Steps();
        Assert.Equal([(true, true), (false, true), (false, false)], seen);
    }

    [Fact]
    public void FailingListenerKeepsNobodyFromHearing()
    {
        Engine.Input.FingerDown += _ => throw new InvalidOperationException("deaf");
        Engine.Input.FingerDown += _ => events.Add("heard");
        host.PointerDown(0, default);
        Steps();
        Assert.Equal(["down 0", "heard"], events);
        Assert.Contains("deaf", Assert.Single(log));
    }

    public void Dispose()
    {
        EngineLog.Written -= Log;
        host.Dispose();
    }

    void Steps(int count = 1)
    {
        for (int i = 0; i < count; i++)
            host.Step();
    }

    void Log(LogLevel level, string line) => log.Add(line);

    public sealed class Watcher : Component
    {
        public Action Updated = () => { };

        protected override void OnUpdate() => Updated();
    }
}
