using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class EventKitTests : TestGame
{
    readonly EventKit _bus = new();
    readonly List<string> _calls = [];

    [Fact]
    public void AHandlerRunsOnceForEachTimeItWasAdded()
    {
        _bus.AddEvent("x", A);
        _bus.AddEvent("x", B);
        _bus.AddEvent("x", A);
        _bus.DispatchEvent("x");
        _bus.RemoveEvent("x", A);
        _bus.DispatchEvent("x");

        Assert.Equal(["A", "B", "A", "A", "B"], _calls);
    }

    [Fact]
    public void ADispatchCallsTheHandlersThatWereThereWhenItBegan()
    {
        _bus.AddEvent("x", () =>
        {
            _bus.RemoveEvent("x", A);
            _bus.AddEvent("x", B);
        });
        _bus.AddEvent("x", A);
        _bus.DispatchEvent("x");
        Assert.Equal(["A"], _calls);
        _bus.DispatchEvent("x");
        Assert.Equal(["A", "B"], _calls);
    }

    [Fact]
    public void ABoolIsAnArgumentAndNeverARequestToWait()
    {
        _bus.AddEvent("able", (bool able) => _calls.Add($"{able}"));
        _bus.DispatchEvent("able", true);
        _bus.DispatchEvent("able", false, EventTiming.Queued);
        Assert.Equal(["True"], _calls);
        _bus.Update();
        Assert.Equal(["True", "False"], _calls);
    }

    [Fact]
    public void QueuedEventsReachWhoListensAtTheNextTickAndNeedSomebodyFromTheStart()
    {
        _bus.DispatchEvent("unknown", EventTiming.Queued);
        _bus.AddEvent("unknown", A);
        _bus.AddEvent("x", () => _bus.DispatchEvent("y", EventTiming.Queued));
        _bus.AddEvent("y", A);
        _bus.DispatchEvent("x", EventTiming.Queued);
        _bus.AddEvent("x", B);
        Assert.Empty(_calls);
        _bus.Update();
        Assert.Equal(["B", "A"], _calls);
    }

    [Fact]
    public void AllHandlersOfANameTakeTheSameArguments()
    {
        _bus.AddEvent("x", (bool _) => _calls.Add("bool"));
        _bus.AddEvent("x", (int _) => _calls.Add("int"), target: this);
        _bus.RemoveEvent("x", A);
        Assert.Equal(2, Logged.Count);
        Assert.All(Logged, static line => Assert.EndsWith(" on x", line));
        Assert.Throws<InvalidCastException>(() => _bus.DispatchEvent("x", 1));
        _bus.DispatchEvent("x", true);
        Assert.Equal(["bool"], _calls);
    }

    [Fact]
    public void AnOwnerTakesItsHandlersAlong()
    {
        _bus.AddEvent("x", A, this);
        _bus.AddEvent("y", (int _, bool _) => _calls.Add("y"), this);
        _bus.AddEvent("x", B);
        _bus.RemoveEventTarget(this);
        _bus.DispatchEvent("x");
        _bus.DispatchEvent("y", 1, true);
        Assert.Equal(["B"], _calls);
    }

    [Fact]
    public void AFailureReachesWhoDispatchedAndLeavesTheRestOfTheQueue()
    {
        _bus.AddEvent("x", () => throw new InvalidOperationException());
        _bus.AddEvent("x", A);
        _bus.AddEvent("y", B);
        Assert.Throws<InvalidOperationException>(() => _bus.DispatchEvent("x"));
        _bus.DispatchEvent("x", EventTiming.Queued);
        _bus.DispatchEvent("y", EventTiming.Queued);
        Assert.Throws<InvalidOperationException>(_bus.Update);
        _bus.Update();
        Assert.Equal(["B"], _calls);
    }

    [Fact]
    public void RaisingAnEventAllocatesNothing()
    {
        int sum = 0;
        for (int i = 0; i < 10; i++)
            _bus.AddEvent("x", (int a, bool _) => sum += a);
        Assert.Equal(0, Allocation.Of(() =>
        {
            for (int i = 0; i < 1000; i++)
                _bus.DispatchEvent("x", 1, true);
        }));
        Assert.Equal(50_000, sum);
    }

    void A() => _calls.Add("A");

    void B() => _calls.Add("B");
}
