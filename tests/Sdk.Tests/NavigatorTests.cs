/*
 * Checks the order in which Navigator calls its pages, how a result or a failure gets back to the
 * caller, and that destroyed views can be collected. The Page objects of a test write each hook
 * call into the shared list _heard, which is cleared after the setup so that only the step under
 * test is compared. Navigator is reached through its static Instance, so every test creates a
 * TestGame first and disposes it at the end. Page stands outside the test class, at namespace
 * level.
 */
using System.Runtime.CompilerServices;
using Engine;

namespace Pelko.Tests;

public sealed class NavigatorTests : IDisposable
{
    readonly TestGame _game = new();
    readonly List<string> _heard = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void OpeningCoversCreatesPublishesAndBindsInThisOrder()
    {
        using var routing = Navigator.Instance.ObservableRouting.Subscribe(r => _heard.Add($"routing {r.Previous.Path}>{r.Current.Path}"));
        Navigator.Instance.NavigateTo(new Page("a", _heard));
        _heard.Clear();
        var b = new Page("b", _heard);
        Navigator.Instance.NavigateTo(b, "args");
        // The page is already on top, so opening it again must add nothing to the list.
        Navigator.Instance.NavigateTo(b);

        Assert.Equal(["a out", "b create", "routing a>b", "b init args"], _heard);
    }

    [Fact]
    public async Task BackHandsOverTheResultAndUncoversThePageBelow()
    {
        _ = Navigator.Instance.NavigateTo(new Page("a", _heard));
        var result = Navigator.Instance.NavigateTo(new Page("b", _heard));
        _heard.Clear();

        // The argument completes the task that NavigateTo returned for b. Two pages were opened,
        // so Back succeeds twice and returns false the third time.
        Assert.True(Navigator.Instance.Back("done"));
        Assert.Equal("done", await result);
        Assert.Equal(["b dispose", "b destroy", "a in"], _heard);
        Assert.Equal("a", Navigator.Instance.CurrentRouting.Current.Path);
        Assert.True(Navigator.Instance.Back());
        Assert.False(Navigator.Instance.Back());
    }

    [Fact]
    public void FailingPageReachesTheCallerAndLeavesNoRoute()
    {
        Navigator.Instance.NavigateTo(new Page("a", _heard));
        // The task is discarded, so Assert.Throws sees the exception only if it leaves NavigateTo
        // itself. One successful Back afterwards shows that b left no entry behind.
        Action open = () => _ = Navigator.Instance.NavigateTo(new Page("b", _heard) { Fails = true });
        Assert.Throws<IOException>(open);
        Assert.Equal("a", Navigator.Instance.CurrentRouting.Current.Path);
        Assert.True(Navigator.Instance.Back());
        Assert.False(Navigator.Instance.Back());
    }

    [Fact]
    public void NothingKeepsADestroyedViewAlive()
    {
        LifecycleManager.Instance.Init();
        Navigator.Instance.NavigateTo(new Page("home", _heard));
        // Select is lazy, so ToList is what opens and destroys the 20 views before the collection
        // below.
        var views = Enumerable.Range(0, 20).Select(_ => OpenAndDestroy()).ToList();
        _game.Step(200);

        // The second collection frees objects that the first one only handed to their finalizers.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // One view may still be referenced somewhere, but a leak for each view would leave 20
        // alive.
        Assert.True(views.Count(view => view.IsAlive) <= 1);
        Assert.Equal("home", Navigator.Instance.CurrentRouting.Current.Path);
    }

    /// <summary>
    /// Inlined into the caller, the local variable could keep the last view reachable during the
    /// collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference OpenAndDestroy()
    {
        var view = new Node("view").Add<View>();
        Navigator.Instance.NavigateTo(view);
        _game.Step(100);
        // The node is destroyed without a call of Back, and yet the route must be "home" again at
        // the end.
        view.Node.Destroy();
        _game.Step();
        return new WeakReference(view);
    }

    sealed class View : Component, INavigable
    {
        public RoutePath RoutePath { get; } = new("view");

        /// <summary>
        /// The controller is a separate object here, whereas a Page is its own controller.
        /// </summary>
        public LifecycleController? Controller { get; } = new();

        public void OnNavigationCreate() { }

        public void OnNavigationDestroy() { }

        public void OnNavigationTransitionIn() { }

        public void OnNavigationTransitionOut() { }
    }
}

/// <summary>Writes down what it hears.</summary>
sealed class Page(string name, List<string> heard) : LifecycleController, INavigable
{
    /// <summary>
    /// Makes OnNavigationCreate throw after it has written its entry, so the attempt still shows in
    /// the list.
    /// </summary>
    public bool Fails { get; init; }

    public RoutePath RoutePath { get; } = new(name);

    /// <summary>
    /// Being its own controller lets navigation hooks and lifecycle hooks write into one list, so
    /// their order can be compared.
    /// </summary>
    public LifecycleController Controller => this;

    public void OnNavigationCreate()
    {
        heard.Add(name + " create");
        if (Fails)
            throw new IOException();
    }

    public void OnNavigationDestroy() => heard.Add(name + " destroy");

    public void OnNavigationTransitionIn() => heard.Add(name + " in");

    public void OnNavigationTransitionOut() => heard.Add(name + " out");

    /// <summary>
    /// Null arguments are formatted as nothing, which leaves "a init " with a space at the end.
    /// </summary>
    protected override void OnInit(LifecycleBinding binding) => heard.Add($"{name} init {binding.Arguments}");

    /// <summary>
    /// The orders expected in NavigatorTests contain neither "resumed" nor "paused", so these hooks
    /// must not run before those asserts.
    /// </summary>
    protected override void OnResumed() => heard.Add(name + " resumed");

    protected override void OnPaused() => heard.Add(name + " paused");

    protected override void OnAppForeground() => heard.Add(name + " foreground");

    protected override void OnAppBackground() => heard.Add(name + " background");

    protected override void OnDispose() => heard.Add(name + " dispose");
}
