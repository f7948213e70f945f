namespace Pelko.Tests;

public sealed class LifecycleTests : IDisposable
{
    readonly TestGame _game = new();
    readonly List<string> _heard = [];

    public LifecycleTests()
    {
        LifecycleManager.Instance.Init();
        _game.Step(100);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ObserversHearOnlyWhatLasts()
    {
        LifecycleManager.Instance.AddLifecycleObserver(new Observer("a", _heard));
        _ = Navigator.Instance.NavigateTo(new Page("page", []));
        _game.Step(32);
        Navigator.Instance.Back();
        _game.Step(32);
        Assert.Empty(_heard);
        _game.Step(100);
        Assert.Equal(["a True"], _heard);
    }

    [Fact]
    public void LosingTheFocusIsNothingButBeingSetAsideIsToldBeforeTheFramesStop()
    {
        LifecycleManager.Instance.AddLifecycleObserver(new Observer("a", _heard));
        _game.Focus(false);
        _game.Step(100);
        Assert.Empty(_heard);
        _game.Pause(true);
        Assert.Equal(["a False"], _heard);
        _game.Pause(false);
        _game.Step(100);
        Assert.Equal(["a False", "a True"], _heard);
    }

    [Fact]
    public void NewObserverIsToldLastOnceAndFirstFromThenOn()
    {
        LifecycleManager.Instance.AddLifecycleObserver(new Observer("old", _heard));
        Change(true);
        _heard.Clear();
        var late = new Observer("new", _heard);
        LifecycleManager.Instance.AddLifecycleObserver(late);
        Assert.Empty(_heard);
        Change(false);
        Change(true);
        LifecycleManager.Instance.RemoveLifecycleObserver(late);
        Change(false);
        Assert.Equal(["old True", "new True", "new False", "old False", "old True"], _heard);
    }

    [Fact]
    public void OnlyTheTopPageResumesButAllHearOfTheForeground()
    {
        Navigator.Instance.NavigateTo(new Page("a", _heard));
        _game.Step(200);
        Navigator.Instance.NavigateTo(new Page("b", _heard));
        _game.Step(200);
        Assert.Equal(["a create", "a init ", "a foreground", "a resumed", "a out", "b create", "b init ", "b foreground", "b resumed", "a paused"], _heard);

        _heard.Clear();
        Change(true);
        Assert.Equal(["a background", "b background", "b paused"], _heard.Order());
        _heard.Clear();
        Change(false);
        Assert.Equal(["a foreground", "b foreground", "b resumed"], _heard.Order());
    }

    [Fact]
    public void ListeningTwiceRegistersOnceAndReportsTheForegroundEachTime()
    {
        List<AppState> notices = [];
        void Note(AppState state) => notices.Add(state);
        AppStateEventNotifier.AppStateChanged += Note;
        AppStateEventNotifier.StartListening();
        AppStateEventNotifier.StartListening();
        _game.Pause(true);
        AppStateEventNotifier.AppStateChanged -= Note;
        Assert.Equal([AppState.Foreground, AppState.Foreground, AppState.Background], notices);
    }

    [Fact]
    public void StateEventsAreRecordedOnceAChange()
    {
        using var log = new LogWatch();
        AppStateEventNotifier.StartListening();
        _game.Pause(true);
        Assert.EndsWith("""pelkosdk_state | raw: {"item_category":"lifecycle","foreground":"false"} | priority: 10""", Assert.Single(log.Of("[Analytics]")));
    }

    void Change(bool paused)
    {
        _game.Pause(paused);
        _game.Step(100);
    }

    sealed class Observer(string name, List<string> heard) : ILifecycleObserver
    {
        public void OnLifecycleChanged(LifecycleSnapshot snapshot) => heard.Add($"{name} {snapshot.IsResumed}");
    }
}
