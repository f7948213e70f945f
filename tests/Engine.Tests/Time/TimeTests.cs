namespace Engine.Tests;

public class TimeTests : TestGame
{
    readonly List<string> _done = [];

    async Task Note(string name, Task task)
    {
        await task;
        _done.Add(name);
    }

    string Take()
    {
        var all = string.Join(' ', _done);
        _done.Clear();
        return all;
    }

    [Fact]
    public void GameTimeIsScaledAndSparedStallsAndRealTimeIsNeither()
    {
        Frames(1, 5);
        Assert.Equal((0.1, 5), (Math.Round(Clock.Now, 6), RealClock.Now));
        Clock.Scale = 0;
        var (game, real) = (Clock.Wait(0.01), RealClock.Wait(0.01));
        Frames(5, 0.01);
        Assert.Equal((false, true, 0f), (game.IsCompleted, real.IsCompleted, Clock.Delta));
        Clock.Scale = 2;
        Frames(1, 0.01);
        Assert.Equal((true, 0.02f, 7), (game.IsCompleted, Clock.Delta, Clock.Frame));
        Assert.Equal(DateTimeOffset.UnixEpoch.AddSeconds(5.06), RealClock.UtcNow);
    }

    [Fact]
    public void TheDateIsRightAfterTheMachineSleptAndNothingThatWaitsHurries()
    {
        var wait = RealClock.Wait(1);
        var morning = DateTimeOffset.UnixEpoch.AddHours(8);
        Stage.Current.Step(0.5, date: morning);
        Assert.Equal((morning, false), (RealClock.UtcNow, wait.IsCompleted));
        Frames(1, 0.5);
        Assert.Equal((morning.AddSeconds(0.5), true), (RealClock.UtcNow, wait.IsCompleted));
    }

    [Fact]
    public void WaitsEndInTheFrameTheyNameInTheOrderTheyBegan()
    {
        async Task Chain()
        {
            await Clock.NextFrame();
            _done.Add("first");
            await Clock.NextFrame();
            _done.Add("last");
        }
        Chain().Forget();
        Note("two", Clock.Frames(2)).Forget();
        Note("ms", Clock.Wait(0.02)).Forget();
        Note("zero", Clock.Frames(0)).Forget();
        bool open = false;
        Note("until", Clock.Until(() => open)).Forget();
        Note("now", Clock.Until(() => true)).Forget();
        Assert.Equal("now", Take());
        Frames(1, 0.01);
        Assert.Equal("first zero", Take());
        open = true;
        Frames(1, 0.01);
        Assert.Equal("two ms until last", Take());
    }

    [Fact]
    public void ACancelledWaitEndsSilentlyAndAFailingOneIsLogged()
    {
        using var cancel = new CancellationTokenSource();
        Note("cancelled", Clock.Wait(0.001, cancel.Token)).Forget();
        Note("failing", Clock.Until(() => _done.Count > 0 && _done[7] == "")).Forget();
        Note("fine", Clock.NextFrame()).Forget();
        cancel.Cancel();
        Note("too late", Clock.Wait(0.001, cancel.Token)).Forget();
        Frames(2);
        Assert.Equal("fine", Take());
        Assert.Contains("ArgumentOutOfRange", Assert.Single(Logged));
    }

    [Fact]
    public void WaitsMayBeginOnAnyThread()
    {
        const int count = 20_000;
        var waits = new Task[count];
        var beginning = Task.Run(() => Parallel.For(0, count, i => waits[i] = Clock.NextFrame()), TestContext.Current.CancellationToken);
        while (!beginning.IsCompleted)
            Frames();
        Frames();
        Assert.All(waits, static wait => Assert.True(wait.IsCompletedSuccessfully));
    }

    [Fact]
    public void WorkOfOtherThreadsComesBackBeforeTheUpdates()
    {
        int main = Environment.CurrentManagedThreadId;
        async Task<int> Work()
        {
            await Task.Run(static () => Thread.Sleep(5));
            return Environment.CurrentManagedThreadId;
        }
        Assert.Equal(main, Wait(Work()));
        var invoking = Task.Run(() => Assert.Throws<FormatException>(() => MainThread.Invoke(() => throw new FormatException())));
        Assert.IsType<FormatException>(Wait(invoking));
        MainThread.Post(() =>
        {
            _done.Add("one");
            MainThread.Post(() => _done.Add("next frame"));
            throw new FormatException();
        });
        MainThread.Post(() => _done.Add("two"));
        Assert.Equal("", Take());
        Frames();
        Assert.Equal("one two", Take());
        Frames();
        Assert.Equal("next frame", Take());
    }

    [Fact]
    public void AThreadThatWaitsForTheMainOneIsFreedWhenTheGameEnds()
    {
        Exception? failure = null;
        var thread = new Thread(() => failure = Record.Exception(static () => MainThread.Invoke(static () => { })));
        thread.Start();
        SpinWait.SpinUntil(() => thread.ThreadState == ThreadState.WaitSleepJoin);
        Restart();
        Assert.True(thread.Join(TimeSpan.FromSeconds(20)));
        Assert.IsAssignableFrom<OperationCanceledException>(failure);
    }
}
