using TQ;

namespace Framework.Tests;

public class FsmTests
{
    readonly Fsm<List<string>> _machine = new([]);

    [Fact]
    public void StatesAreLeftAndEnteredInTurnAndKeepTheirObject()
    {
        _machine.ChangeState<First>(1);
        var first = _machine.GetState<First>();
        Assert.Null(_machine.GetPrevStateType());
        Assert.Null(_machine.GetState<Second>());

        _machine.ChangeState<First>(2);
        Assert.Equal(typeof(First), _machine.GetPrevStateType());
        _machine.ChangeState(typeof(Second));
        _machine.Update();
        _machine.ChangeState<First>(3);
        Assert.Same(first, _machine.GetState<First>());
        _machine.Destroy();

        Assert.Equal(
            ["First enters 1", "First leaves as First", "Second enters ", "Second ticks", "Second leaves as Second", "First enters 3",
                "First leaves as First", "First ends", "Second ends"],
            _machine.Owner);
        Assert.Null(_machine.GetCurrState());
    }

    [Fact]
    public void DataKeepsTheTypeItWasStoredWith()
    {
        _machine.SetData("lives", 3);
        Assert.Equal(3, _machine.GetData<int>("lives"));
        Assert.Equal(0, _machine.GetData<int>("other"));
        Assert.Null(_machine.GetData<string>("other"));
        Assert.Throws<InvalidCastException>(() => _machine.GetData<long>("lives"));
        Assert.Throws<ArgumentException>(() => _machine.ChangeState(typeof(string)));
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
