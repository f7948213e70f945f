using Engine;
using Levels;
using QXGame;

namespace Game.Tests;

public sealed class DeliveryTests : IDisposable
{
    const string Path = "main/level/501.json";

    readonly BareGame _game = new();
    readonly LevelServer _server = new();
    readonly List<DeliveryDiagnostic> _told = [];

    public DeliveryTests() => Web.Client = _server.Client;

    public static TheoryData<string, string, int> Refusals => new()
    {
        { "404", "http_error", 1 },
        { "503", "http_error", 3 },
        { "302", "http_error", 3 },
        { "half a file", "connection_error", 3 },
        { "too much", "payload_too_large", 1 },
        { "no answer", "timeout", 3 },
        { "another key", "decode_failed", 1 },
        { "another level", "validate_failed", 1 },
        { "no level", "validate_failed", 1 },
        { "no way to win", "validate_failed", 1 },
    };

    [Theory]
    [MemberData(nameof(Refusals))]
    public void WhatIsNoUseIsRefusedForItsReasonAndNeverKept(string answer, string reason, int requests)
    {
        switch (answer)
        {
            case "half a file":
                _server.Answer(Path, 200, new byte[100], length: 200);
                break;
            case "too much":
                _server.Answer(Path, 200, new byte[LevelDeliveryCodec.MaxEncodedBytes + 1]);
                break;
            case "no answer":
                _server.Answer(Path, static _ => Task.Delay(3000));
                break;
            case "another key":
                _server.Answer(Path, 200, new LevelDeliveryCodec(new byte[32], new byte[16]).Encode(Text(501)));
                break;
            case "another level":
                _server.Hand(Path, Text(502));
                break;
            case "no level":
                _server.Hand(Path, "{]");
                break;
            case "no way to win":
                _server.Hand(Path, Text(501, isStuck: true));
                break;
            default:
                _server.Answer(Path, int.Parse(answer), header: $"Location: {_server.Root}/elsewhere\r\n");
                break;
        }
        var store = Open(_server.Root, null);
        Assert.False(Preload(store));
        Assert.Equal((reason, requests), (_told[^1].FailReason, _server.Requests.Count));
        Assert.False(store.IsReady(Path));
        Assert.Empty(Directory.EnumerateFiles(Engine.Folders.Current.Persistent, "*501*", SearchOption.AllDirectories));

        _server.Hand(Path, Text(501));
        Assert.True(Preload(store));
    }

    [Fact]
    public void TheSecondHostServesWhenTheFirstOneDoesNotAndAfterwardsNoneIsNeeded()
    {
        using var second = new LevelServer(_server.Source);
        var (one, other) = (_server.Client, second.Client);
        Web.Client = new HttpClient(new Both(request => request.RequestUri!.AbsoluteUri.StartsWith(second.Root) ? other : one));
        second.Hand(Path, Text(501));
        var store = Open(_server.Root, second.Root);
        Assert.True(Preload(store));
        Assert.Equal([DeliveryDiagnosticKind.Recovery, DeliveryDiagnosticKind.Download], _told.Select(static told => told.Kind));
        Assert.Equal(("http_error", 404L), (_told[0].PrimaryFailReason, _told[0].PrimaryHttpCode));

        Web.Client = new HttpClient(new Both(static _ => throw new HttpRequestException("offline")));
        Assert.True(Open(_server.Root, null).TryGetReadyConfig(Path, out var level));
        Assert.Equal(501, level.levelId);
    }

    [Theory]
    [InlineData("main/seq/summer.json", 1, "summer", "main/level/{id}.json", true)]
    [InlineData("main/seq/summer.json", 2, "summer", "main/level/{id}.json", false)]
    [InlineData("main/seq/summer.json", 1, "winter", "main/level/{id}.json", false)]
    [InlineData("daily/seq/summer.json", 1, "summer", "main/level/{id}.json", false)]
    public void SequencesOfAnotherFormatNameOrTrackAreRefused(string path, int format, string name, string levelFile, bool isGood)
    {
        _server.Hand(path, $$"""{ "format": {{format}}, "name": "{{name}}", "levelFile": "{{levelFile}}", "levelIds": [3, 1] }""");
        Assert.Equal(isGood ? [3, 1] : null, Await(new LevelSequenceStore(MakeConfig(_server.Root, null)).GetAsync(path))?.LevelIds);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsNoUseOnTheDiskIsFetchedAnew(bool canBeRead)
    {
        _server.Hand(Path, Text(501));
        Assert.True(Preload(Open(_server.Root, null)));
        var file = Directory.EnumerateFiles(Engine.Folders.Current.Persistent, "501.json", SearchOption.AllDirectories).Single();
        File.WriteAllBytes(file, canBeRead ? _server.Source.MakeCodec()!.Encode(Text(501, isStuck: true)) : File.ReadAllBytes(file)[..^20]);
        Assert.False(Open(_server.Root, null).IsReady(Path));
        Assert.False(File.Exists(file));
        Assert.True(Preload(Open(_server.Root, null)));
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void ADrainFetchesWhatIsMissingAndGivesUpWhatIsNotToBeHad()
    {
        var paths = Enumerable.Range(501, 12).Select(static id => $"main/level/{id}.json").ToArray();
        foreach (int id in Enumerable.Range(502, 11))
            _server.Hand($"main/level/{id}.json", Text(id));
        var store = Open(_server.Root, null);
        _game.Wait(store.PreloadAsync(paths[5]));
        List<string> told = [];
        Drain();
        Assert.Equal(["12, 1 there", "10 came, 1 not"], told);
        Assert.All(paths[1..], path => Assert.True(store.IsPersistedReady(path)));
        told.Clear();
        store.RequestDrain(paths, (_, _) => told.Add("again"), null);
        store.RequestDrain([], (total, _) => told.Add($"{total}"), null);
        Assert.Equal(["0"], told);

        void Drain()
        {
            bool isOver = false;
            store.RequestDrain(paths, (total, there) => told.Add($"{total}, {there} there"), (came, lost, _) =>
            {
                told.Add($"{came} came, {lost} not");
                isOver = true;
            });
            _game.Wait(Engine.Clock.Until(() => isOver));
        }
    }

    [Fact]
    public void SaveFilesNoticeWhenSomebodyElseHasChangedThem()
    {
        var file = System.IO.Path.Combine(GameStorage.SaveFolder, "level");
        FileUtil.SaveFile(file, [1, 2, 3]);
        Assert.Equal([1, 2, 3], FileUtil.LoadFile(file));
        var bytes = File.ReadAllBytes(file);
        bytes[^1]++;
        File.WriteAllBytes(file, bytes);
        Assert.Null(FileUtil.LoadFile(file));
        FileUtil.SaveFile(file, []);
        Assert.False(File.Exists(file));
        GameStorage.Instance.Initialize();
    }

    public void Dispose()
    {
        _server.Dispose();
        _game.Dispose();
    }

    /// <param name="isStuck">Its two arrows face each other.</param>
    static string Text(int id, bool isStuck = false) => LevelFile.Write(new LevelConfig
    {
        levelId = id,
        gridWidth = 4,
        gridHeight = 1,
        initialSegments = [Arrow(isStuck ? 1 : 0, isStuck ? 0 : 1), Arrow(2, 3)],
    });

    static SegmentConfig Arrow(int head, int tail) => new([new GridPoint(head, 0), new GridPoint(tail, 0)]);

    LevelConfigStore Open(string? baseUrl, string? fallback) => new(MakeConfig(baseUrl, fallback), new HashSet<int>());

    JsonStoreConfig MakeConfig(string? baseUrl, string? fallback) => new()
    {
        Codec = _server.Source.MakeCodec(),
        BaseUrl = baseUrl,
        FallbackBaseUrl = fallback,
        TimeoutSeconds = 1,
        OnDiagnostic = _told.Add,
    };

    bool Preload(LevelConfigStore store) => Await(store.PreloadAsync(Path));

    T Await<T>(Task<T> task)
    {
        _game.Wait(task);
        return task.Result;
    }

    /// <summary>Two hosts with a certificate each.</summary>
    sealed class Both(Func<HttpRequestMessage, HttpClient> choose) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            choose(request).GetAsync(request.RequestUri, HttpCompletionOption.ResponseHeadersRead, cancel);
    }
}
