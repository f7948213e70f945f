using TQ;

namespace FrameworkTests;

public class FsmTests
{
    readonly Fsm<List<string>> machine = new([]);

    [Fact]
    public void States_are_left_and_entered_in_turn_and_keep_their_object()
    {
        machine.ChangeState<First>(1);
        var first = machine.GetState<First>();
        Assert.Null(machine.GetPrevStateType());
        Assert.Null(machine.GetState<Second>());

        machine.ChangeState<First>(2);
        Assert.Equal(typeof(First), machine.GetPrevStateType());
        machine.ChangeState(typeof(Second));
        machine.Update();
        machine.ChangeState<First>(3);
        Assert.Same(first, machine.GetState<First>());
        machine.Destroy();

        Assert.Equal(
            ["First enters 1", "First leaves as First", "Second enters ", "Second ticks", "Second leaves as Second", "First enters 3",
                "First leaves as First", "First ends", "Second ends"],
            machine.Owner);
        Assert.Null(machine.GetCurrState());
    }

    [Fact]
    public void Data_keeps_the_type_it_was_stored_with()
    {
        machine.SetData("lives", 3);
        Assert.Equal(3, machine.GetData<int>("lives"));
        Assert.Equal(0, machine.GetData<int>("other"));
        Assert.Null(machine.GetData<string>("other"));
        Assert.Throws<InvalidCastException>(() => machine.GetData<long>("lives"));
        Assert.Throws<ArgumentException>(() => machine.ChangeState(typeof(string)));
    }

    abstract class Told : FsmState<List<string>>
    {
        protected override void OnEnter(object?[] args) => Tell($"enters {string.Join(' ', args)}");

        protected override void OnUpdate() => Tell("ticks");

        protected override void OnLeave() => Tell($"leaves as {CurrFsm.GetCurrState()!.Name}");

        protected override void OnDestroy() => Tell("ends");

        void Tell(string what) => CurrFsm.Owner.Add($"{GetType().Name} {what}");
    }

    sealed class First : Told;

    sealed class Second : Told;
}
