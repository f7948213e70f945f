namespace Pelko.Tests;

public sealed class RemoteConfigTests : IDisposable
{
    readonly TestGame _game = new();

    static RemoteConfigManager Config => RemoteConfigManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public async Task ARemoteValueStandsBeforeTheAppsOwnAndBothSayWhereTheyComeFrom()
    {
        Write("remote_defaults", """{ "a": { "x": 1 }, "b": { "x": 2 }, "unset": "own" }""");
        Write("remote_config", """{ "b": { "x": 3 }, "c": "text", "unset": null }""");
        await Config.Prepare();
        Assert.Equal(["""{ "x": 1 }""", """{ "x": 2 }""", "own", ""], Read("a", "b", "unset", "c"));
        await Config.Initialize();
        Assert.Equal(["""{ "x": 1 }""", """{ "x": 3 }""", "own", "text", ""], Read("a", "b", "unset", "c", "unknown"));
        Assert.Equal(["a [Default]", "b [Remote]", "unset [Default]", "c [Remote]"], Config.Getter.AllData().Keys);
    }

    [Fact]
    public async Task OneFetchRunsAtATimeAndADamagedAnswerChangesNothing()
    {
        var source = new Source();
        RemoteConfigManager.Service = source;
        List<string> heard = [];
        Config.ObserveString("a").Subscribe(heard.Add);
        var first = Config.FetchAndActivate();
        await Config.FetchAndActivate();
        source.Answer.SetResult(new Dictionary<string, string> { ["a"] = "1" });
        await first;
        source.Answer = new();
        var second = Config.FetchAndActivate();
        source.Answer.SetException(new FormatException("damaged"));
        await second;
        Assert.Equal(2, source.Asked);
        Assert.Equal(["", "1", "1"], heard);
        Assert.Equal(RemoteConfigLastFetchStatus.Failure, Config.Getter.LastFetchStatus);
    }

    static string[] Read(params string[] keys) => Array.ConvertAll(keys, Config.GetString);

    void Write(string resource, string text)
    {
        var resources = Directory.CreateDirectory(Path.Combine(_game.Folder, "Resources"));
        File.WriteAllText(Path.Combine(resources.FullName, $"{resource}.json"), text);
    }

    sealed class Source : IRemoteConfigService
    {
        public TaskCompletionSource<IReadOnlyDictionary<string, string>> Answer { get; set; } = new();

        public int Asked { get; private set; }

        public Task<IReadOnlyDictionary<string, string>> Fetch()
        {
            Asked++;
            return Answer.Task;
        }
    }
}
