using Pelko.Remote;

namespace Pelko.Tests;

public sealed class JsonRpcTests
{
    const string Invalid = """{"jsonrpc":"2.0","error":{"code":-32600,"message":"Invalid request"},"id":null}""";

    readonly Wire _wire = new();
    readonly JsonRpcPeer _peer;

    public JsonRpcTests()
    {
        _peer = new(_wire, strict: true);
        _peer.RegisterMethod("echo", static async parameters =>
        {
            await Task.Yield();
            return parameters;
        });
        _peer.RegisterMethod("boom", static _ => throw new InvalidOperationException("x"));
        _peer.RegisterMethod("deny", static _ => Task.FromException<object?>(new JsonRpcException(42, "no", new Dictionary<string, int> { ["a"] = 1 })));
        _peer.Listen();
    }

    [Theory]
    [InlineData("""{"jsonrpc":"2.0","method":"echo","params":{"b":[1,null,true],"a":{"c":9007199254740993}},"id":1}""", """{"jsonrpc":"2.0","result":{"b":[1,null,true],"a":{"c":9007199254740993}},"id":1}""")]
    [InlineData("""{"jsonrpc":"2.0","method":"echo","params":[1],"id":4}""", """{"jsonrpc":"2.0","result":{},"id":4}""")]
    [InlineData("""{"jsonrpc":2.0,"method":"echo","id":7.0}""", """{"jsonrpc":"2.0","result":{},"id":7.0}""")]
    [InlineData("""{"jsonrpc":2,"method":"echo","id":"关"}""", """{"jsonrpc":"2.0","result":{},"id":"关"}""")]
    [InlineData("""{"jsonrpc":"2","method":"echo","id":2}""", """{"jsonrpc":"2.0","error":{"code":-32600,"message":"Invalid request"},"id":2}""")]
    [InlineData("""{"method":"echo","id":3}""", """{"jsonrpc":"2.0","error":{"code":-32600,"message":"Invalid request"},"id":3}""")]
    [InlineData("""{"jsonrpc":"2.0","method":5}""", Invalid)]
    [InlineData("""{"jsonrpc":"2.0","method":"nope","id":"a"}""", """{"jsonrpc":"2.0","error":{"code":-32601,"message":"Method not found"},"id":"a"}""")]
    [InlineData("""{"jsonrpc":"2.0","method":"boom","id":5}""", """{"jsonrpc":"2.0","error":{"code":-32603,"message":"Internal error","data":"x"},"id":5}""")]
    [InlineData("""{"jsonrpc":"2.0","method":"deny","id":6}""", """{"jsonrpc":"2.0","error":{"code":42,"message":"no","data":{"a":1}},"id":6}""")]
    [InlineData("[]", Invalid)]
    [InlineData("5", Invalid)]
    [InlineData("null", Invalid)]
    [InlineData(
        """[{"jsonrpc":"2.0","method":"echo","id":1},5,{"jsonrpc":"2.0","method":"boom"},{"jsonrpc":"2.0","method":"echo","id":3}]""",
        $$"""[{"jsonrpc":"2.0","result":{},"id":1},{{Invalid}},{"jsonrpc":"2.0","result":{},"id":3}]""")]
    public async Task EachTextGetsItsAnswer(string text, string answer) => Assert.Equal(answer, await Answer(text));

    [Theory]
    [InlineData("not json")]
    [InlineData("""{"jsonrpc":"2.0","method":"echo","params":{"half a letter":"\ud800"},"id":1}""")]
    [InlineData("""{"jsonrpc":"2.0","method":"echo","id":"\ud800"}""")]
    [InlineData("""{"jsonrpc":"2.0","method":"echo","id":1""")]
    public async Task WhatCannotBeReadIsToldSo(string text) =>
        Assert.Matches("""^{"jsonrpc":"2.0","error":{"code":-32700,"message":"Parse error","data":".+"},"id":null}$""", await Answer(text));

    [Fact]
    public async Task NobodyAnswersWhatAsksForNothing()
    {
        foreach (var method in new[] { "echo", "boom", "nope" })
            _wire.Hear($$"""{"jsonrpc":"2.0","method":"{{method}}"}""");
        _wire.Hear("""[{"jsonrpc":"2.0","method":"boom"}]""");
        _wire.Hear("""{"jsonrpc":"2.0","result":1,"id":99}""");
        Assert.Equal(Invalid, await Answer("5"));
    }

    [Theory]
    [InlineData("""{"jsonrpc":"2.0","result":null,"id":1}""", null)]
    [InlineData("""{"jsonrpc":"2.0","result":3,"id":1}""", 3)]
    [InlineData("""[{"result":"x","id":"1"},{"result":"x","id":1.0},{"result":"x","id":2},{"result":4000000000,"id":1}]""", 4000000000L)]
    [InlineData("""{"jsonrpc":"2.0","error":{},"id":1}""", "-32000 Server error")]
    [InlineData("""{"jsonrpc":"2.0","error":{"code":7,"message":"no"},"id":1}""", "7 no")]
    [InlineData("""{"jsonrpc":"2.0","error":{"code":4.2e1,"message":"no"},"id":1}""", "42 no")]
    [InlineData("""{"jsonrpc":"2.0","error":{"code":"-42","message":"no"},"id":1}""", "-42 no")]
    [InlineData("""{"jsonrpc":"2.0","error":{"code":3000000000,"message":"no"},"id":1}""", "-32000 no")]
    [InlineData("""{"jsonrpc":"2.0","id":1,"error":"x"}""", "-32603 Missing result")]
    public async Task AnAnswerFindsItsRequest(string answer, object? expected)
    {
        var request = _peer.SendRequest("m");
        Assert.Equal("""{"jsonrpc":"2.0","method":"m","id":1}""", await _wire.Sent.Reader.ReadAsync(TestContext.Current.CancellationToken));
        _wire.Hear(answer);
        try
        {
            Assert.Equal(expected, await request);
        }
        catch (JsonRpcException refusal)
        {
            Assert.Equal(expected, $"{refusal.Code} {refusal.Message}");
        }
    }

    [Fact]
    public async Task NobodyWaitsForAPeerThatIsSilentOrGone()
    {
        await Assert.ThrowsAsync<TimeoutException>(() => _peer.SendRequest("m", timeoutSeconds: 0.01));
        var waiting = _peer.SendRequest("m", new { a = 1 });
        Assert.Equal("""{"jsonrpc":"2.0","method":"m","id":1}""", await _wire.Sent.Reader.ReadAsync(TestContext.Current.CancellationToken));
        Assert.Equal("""{"jsonrpc":"2.0","method":"m","params":{"a":1},"id":2}""", await _wire.Sent.Reader.ReadAsync(TestContext.Current.CancellationToken));
        _wire.End();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => waiting);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => _peer.SendRequest("m"));
        await _peer.Done;
    }

    async Task<string> Answer(string text)
    {
        _wire.Hear(text);
        return await _wire.Sent.Reader.ReadAsync(TestContext.Current.CancellationToken).AsTask().WaitAsync(TimeSpan.FromSeconds(10));
    }

    sealed class Wire : IJsonRpcTransport
    {
        public event Action<string>? OnTextMessage;

        public event Action? OnClosed;

        public System.Threading.Channels.Channel<string> Sent { get; } = System.Threading.Channels.Channel.CreateUnbounded<string>();

        public void SendText(string text) => Sent.Writer.TryWrite(text);

        public void Hear(string text) => OnTextMessage?.Invoke(text);

        public void End() => OnClosed?.Invoke();
    }
}
