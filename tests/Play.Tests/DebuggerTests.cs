using System.Numerics;
using Engine;
using Pelko;
using Pelko.Debugger;
using QXGame;

namespace Play.Tests;

/// <summary>The SDK's pages for testers, and the monitor of advertisements.</summary>
public sealed class DebuggerTests : IDisposable
{
    const string Page = "__debugger__/options", Monitor = "__debugger__/safe_area/ads_status";

    readonly Player _player = new();

    public DebuggerTests() => _player.GoToLevel(3);

    static DebuggerViewRoot Debugger => DebuggerViewRoot.Instance;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void TheWorkbenchLeadsToThePagesThenComesTheMonitorAndThenNothing()
    {
        List<bool> visible = [];
        List<string> told = [];
        DebuggerProxy.Instance.OnDebuggerVisible += visible.Add;
        Debugger.BeforeTabPageRender += tab => told.Add($"open {tab}");
        Debugger.OnTabClosed += tab => told.Add($"leave {tab}");
        Debugger.OnClosed += () => told.Add("closed");
        QxDebug.ShowPanel();
        _player.Tap("tabs/Misc");
        _player.Tap("OpenSdkDebugger");
        Assert.Equal(["Info", "Account", "Ads", "Remote"], Player.Find($"{Page}/safe_area/list/content/tabs")!.Children.Select(static tab => tab.Name));
        _player.Tap("tabs/Account");
        _player.Tap("User ID/items/btn_copy");
        Assert.Equal(AccountDataStore.Instance.Uid, Host.Clipboard);

        _player.Press(Key.Escape);
        Assert.Null(Player.Find(Page));
        _player.Tap(Monitor);
        Assert.NotNull(Player.Find("Device ID"));
        _player.Tap("Debugger (2.0.0)");
        Assert.Equal((null, null), (Player.Find(Page), Player.Find(Monitor)));
        Assert.Equal([true, false], visible);
        Assert.Equal(["open Info", "leave Info", "open Account", "closed", "open Info", "closed"], told);
        _player.Press(Key.Escape);
        _player.See("MainPageView");
    }

    /// <summary>The last one named before the debugger is first asked for.</summary>
    [Fact]
    public void AHostCanShowWhatTheSdkKnowsInItsOwnWay()
    {
        PelkoDebugger.SetViewAdapterFactory(static _ => throw new InvalidOperationException());
        PelkoDebugger.SetViewAdapterFactory(static proxy => new OwnView(proxy));
        new MiscDebug().OpenSdkDebugger();
        Assert.Equal("MazeTumult", ((OwnView)DebuggerProxy.Instance.View).Shown);
        _player.Expect("View adapter already configured");
        PelkoDebugger.SetViewAdapterFactory(DebuggerViewRoot.GetOrCreate);
        Assert.Null(Player.Find("__debugger__"));
    }

    [Fact]
    public void AnOpenPageFollowsTheRemoteConfiguration()
    {
        Fetch(new() { ["speed"] = "1", ["colour"] = "red" });
        Assert.Equal(("1", "red"), (Player.Read("speed [Remote]/more"), Player.Read("colour [Remote]/more")));
        Fetch(new() { ["speed"] = "2" });
        Assert.Equal("2", Player.Read("speed [Remote]/more"));
        Assert.Null(Player.Find("colour [Remote]"));

        void Fetch(Dictionary<string, string> texts)
        {
            RemoteConfigManager.Service = new Source(texts);
            if (Player.Find(Page) is null)
                Debugger.ShowOptions("Remote");
            _player.Tap("Update");
            _player.Step();
        }
    }

    [Fact]
    public void OthersCanAddRowsOfAllKinds()
    {
        List<string> done = [];
        bool isFirst = true;
        List<OptionToggleData> group = [];
        group.Add(new("first", () => isFirst, on => isFirst = on, group));
        group.Add(new("second", null, on => done.Add($"second {on}"), group));
        Add().Items.AddRange([new OptionLabelData("count", () => $"{done.Count}"), new OptionInputData("input", "old", done.Add)]);
        Add().Items.AddRange(group);
        _player.Expect("Option [Empty] already exists");
        Debugger.Options.AddOption("Own/Empty");
        Debugger.Options.AddOption("Own/Empty");
        Debugger.ShowOptions("Own");

        _player.Tap("items/press");
        _player.Write("items/input", "new");
        _player.Tap("items/second");
        Assert.Equal(["pressed", "new", "second True"], done);
        Assert.Single(Player.Find($"{Page}/safe_area/list/content")!.Children, static row => row.Name == "Empty");
        Assert.Equal((false, "3"), (isFirst, Player.Read("items/count")));
        Assert.Equal((false, true), (Player.Find("first/on") is not null, Player.Find("second/on") is not null));

        OptionModel Add() => Debugger.Options.AddOption("Own/Mix").AddButton("", () => done.Add("pressed"), "press");
    }

    [Theory]
    [InlineData("Own/Row", "Own", "Row")]
    [InlineData("a/b/c", "a", "b/c")]
    [InlineData("a/", "a", "Opt")]
    [InlineData("abc", "Tab", "Opt")]
    public void AnAddressNamesTabAndRow(string uri, string tab, string row)
    {
        var added = Debugger.Options.AddOption(uri);
        Assert.Equal((tab, row), (added.TabName, added.OptName));
        Assert.Equal((true, false), (Debugger.Options.DeleteOption(uri), Debugger.Options.DeleteOption(uri)));
    }

    [Fact]
    public void TheMonitorTellsTheLatestOfEachFormat()
    {
        const string Service = "<color=#FF0000>AdService not initialized...</color>";
        var status = new AdStatusPresenter();
        Assert.Equal(Service, status.Describe(false));
        status.Add(new(AdType.Banner, AdStatusType.Loaded, "b1"));
        status.Add(new(AdType.Interstitial, AdStatusType.Loaded, "i1"));
        Assert.Equal(
            "BADS: <color=#88FF00>loaded</color>\n\tadId: b1\nIADS: <color=#88FF00>loaded</color>\n\tadUnitId: i1\nRADS: <color=#FF0000>not ready</color>\n",
            status.Describe(true));

        status.Add(new(AdType.Banner, AdStatusType.Paid, "b1"));
        status.Add(new(AdType.Interstitial, AdStatusType.Paid, "i1", Revenue: 0.25));
        status.Add(new(AdType.Rewarded, AdStatusType.DisplayFailed, "r1", 7));
        Assert.Equal(
            "BADS: <color=#88FF00>display</color>\n\tadId: b1\nIADS: <color=#88FF00>paid</color>\n\trevenue: 0.25\nRADS: <color=#FF0000>failed</color>\n\terrorCode: 7\n",
            status.Describe(true));

        for (int i = 0; i < 20; i++)
            status.Add(new(AdType.Rewarded, AdStatusType.Closed, $"r{i}"));
        Assert.EndsWith("RADS: <color=#747474>waiting</color>\n\tstatus: <color=#FFE700>Closed</color>\n", status.Describe(true));
        Assert.Equal((20, "0 loaded, 1 failed"), (status.Tell(AdType.Rewarded).Split('\n').Length, status.Count(AdType.Rewarded)));
    }

    [Fact]
    public void TheMonitorStaysOnTheScreenAndFadesWhenItIsLeftAlone()
    {
        Debugger.ShowMonitor();
        _player.Until(static () => PelkoSDKService.Instance.IsRewardedReady, "a video is loaded");
        Assert.Contains("RADS: <color=#88FF00>loaded", Player.Read($"{Monitor}/text"));
        var panel = Player.Find(Monitor)!;
        _player.Drag(Player.PlaceOf(panel), new Vector2(1070, 10));
        Assert.Equal((1080, 0), (panel.Rect!.AnchoredPosition.X + panel.Rect.Width, panel.Rect.AnchoredPosition.Y + 1920 - panel.Rect.Height));
        Assert.Equal(1, panel.Get<CanvasGroup>()!.Alpha);
        _player.Wait(5);
        Assert.Equal(0.72f, panel.Get<CanvasGroup>()!.Alpha);
    }

    sealed class OwnView(IDebuggerProxy proxy) : IDebuggerViewAdapter
    {
        event Action<bool, bool>? IDebuggerViewAdapter.VisibilityChanged { add { } remove { } }

        public string? Shown { get; private set; }

        public void Show() => Shown = proxy.ProductName;

        public void Dispose() { }
    }

    sealed class Source(Dictionary<string, string> texts) : IRemoteConfigService
    {
        public Task<IReadOnlyDictionary<string, string>> Fetch() => Task.FromResult<IReadOnlyDictionary<string, string>>(texts);
    }
}
