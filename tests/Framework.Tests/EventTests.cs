using TQ;

namespace Framework.Tests;

public class EventTests : TestApp
{
    static readonly Event<int> Won = new("Won");

    [Fact]
    public void AWatcherThatFailsStopsNobodyAndTheLogNamesIt()
    {
        StartGame();
        List<string> told = [];
        Won.Watch(FailToCount, this);
        Won.Add(level => told.Add($"{level}"), this);
        Won.Raise(3);
        Won.Raise(4, EventTiming.Queued);
        Frames();
        App.Event.RemoveEventTarget(this);
        Won.Raise(5);
        Assert.Equal(["3", "4"], told);
        Assert.Equal(2, Logged.Count);
        Assert.All(Logged, static line => Assert.StartsWith("EventTests.FailToCount on Won: System.FormatException: on purpose", line));
    }

    static void FailToCount(int level) => throw new FormatException("on purpose");
}
