using EngineTests;
using TQ;

namespace FrameworkTests;

public class EventKitTests : TestGame
{
    readonly EventKit bus = new();
    readonly List<string> calls = [];

    [Fact]
    public void A_handler_runs_once_for_each_time_it_was_added()
    {
        bus.AddEvent("x", A);
        bus.AddEvent("x", B);
        bus.AddEvent("x", A);
        bus.DispatchEvent("x");
        bus.RemoveEvent("x", A);
        bus.DispatchEvent("x");

        Assert.Equal(["A", "B", "A", "A", "B"], calls);
    }

    [Fact]
    public void A_dispatch_calls_the_handlers_that_were_there_when_it_began()
    {
        bus.AddEvent("x", () =>
        {
            bus.RemoveEvent("x", A);
            bus.AddEvent("x", B);
        });
        bus.AddEvent("x", A);
        bus.DispatchEvent("x");
        Assert.Equal(["A"], calls);
        bus.DispatchEvent("x");
        Assert.Equal(["A", "B"], calls);
    }

    [Fact]
    public void A_bool_is_an_argument_and_never_a_request_to_wait()
    {
        bus.AddEvent("able", (bool able) => calls.Add($"{able}"));
        bus.DispatchEvent("able", true);
        bus.DispatchEvent("able", false, EventTiming.Queued);
        Assert.Equal(["True"], calls);
        bus.Update();
        Assert.Equal(["True", "False"], calls);
    }

    [Fact]
    public void Queued_events_reach_who_listens_at_the_next_tick_and_need_somebody_from_the_start()
    {
        bus.DispatchEvent("unknown", EventTiming.Queued);
        bus.AddEvent("unknown", A);
        bus.AddEvent("x", () => bus.DispatchEvent("y", EventTiming.Queued));
        bus.AddEvent("y", A);
        bus.DispatchEvent("x", EventTiming.Queued);
        bus.AddEvent("x", B);
        Assert.Empty(calls);
        bus.Update();
        Assert.Equal(["B", "A"], calls);
    }

    [Fact]
    public void All_handlers_of_a_name_take_the_same_arguments()
    {
        bus.AddEvent("x", (bool _) => calls.Add("bool"));
        bus.AddEvent("x", (int _) => calls.Add("int"), target: this);
        bus.RemoveEvent("x", A);
        Assert.Equal(["参数类型或者数量错误！！！", "参数类型或者数量错误！！！"], Logged);
        Assert.Throws<InvalidCastException>(() => bus.DispatchEvent("x", 1));
        bus.DispatchEvent("x", true);
        Assert.Equal(["bool"], calls);
    }

    [Fact]
    public void An_owner_takes_its_handlers_along()
    {
        bus.AddEvent("x", A, this);
        bus.AddEvent("y", (int _, bool _) => calls.Add("y"), this);
        bus.AddEvent("x", B);
        bus.RemoveEventTarget(this);
        bus.DispatchEvent("x");
        bus.DispatchEvent("y", 1, true);
        Assert.Equal(["B"], calls);
    }

    [Fact]
    public void A_failure_reaches_who_dispatched_and_leaves_the_rest_of_the_queue()
    {
        bus.AddEvent("x", () => throw new InvalidOperationException());
        bus.AddEvent("x", A);
        bus.AddEvent("y", B);
        Assert.Throws<InvalidOperationException>(() => bus.DispatchEvent("x"));
        bus.DispatchEvent("x", EventTiming.Queued);
        bus.DispatchEvent("y", EventTiming.Queued);
        Assert.Throws<InvalidOperationException>(bus.Update);
        bus.Update();
        Assert.Equal(["B"], calls);
    }

    [Fact]
    public void Raising_an_event_allocates_nothing()
    {
        int sum = 0;
        for (int i = 0; i < 10; i++)
            bus.AddEvent("x", (int a, bool _) => sum += a);
        bus.DispatchEvent("x", 1, true);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            bus.DispatchEvent("x", 1, true);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(10010, sum);
    }

    void A() => calls.Add("A");

    void B() => calls.Add("B");
}
