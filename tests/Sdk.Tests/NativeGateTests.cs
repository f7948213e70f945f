/*
 * Checks that calls through an AndroidNativeGate end in a value, an exception, a timeout or a
 * cancellation. Invoke runs a function on the gate's own thread and converts what it returns to
 * the type asked for. InvokeAsync hands a call id to an action and ends when ReplyRequest brings a
 * map with that id. Each test gets a fresh gate and a fresh TestGame, and the gate is disposed
 * first. The last two tests turn to NativeTransport and AndroidConvertor directly.
 */
using System.Collections;
using Pelko.Norvex.Platform.Native;

namespace Pelko.Tests;

public sealed class NativeGateTests : IDisposable
{
    static readonly TimeSpan Soon = TimeSpan.FromMilliseconds(200);

    readonly TestGame _game = new();
    readonly AndroidNativeGate _gate = new(Soon);

    /// <summary>
    /// Field initializers run before this body, so a context set while the fields were created is
    /// cleared too, and awaits in the tests resume without one.
    /// </summary>
    public NativeGateTests() => SynchronizationContext.SetSynchronizationContext(null);

    public void Dispose()
    {
        _gate.Dispose();
        _game.Dispose();
    }

    [Fact]
    public async Task EveryCallEnds()
    {
        Assert.True(await _gate.Invoke<bool>(() => true));
        Assert.Null(await _gate.Invoke<string?>(() => null));
        await Assert.ThrowsAsync<IOException>(() => _gate.Invoke<bool>(() => throw new IOException()));
        // Null passes for string? above, but bool has no null, so the same return value fails
        // here.
        await Assert.ThrowsAsync<NativeMethodInvocationException>(() => _gate.Invoke<bool>(() => null));
        await Assert.ThrowsAsync<NativeMethodInvocationException>(() => _gate.Invoke<long>(() => "nonsense"));
        // InvokeAsync wraps what its action throws, whereas Invoke lets the IOException through
        // unchanged.
        var failure = await Assert.ThrowsAsync<NativeMethodInvocationException>(() => _gate.InvokeAsync(_ => throw new IOException()));
        Assert.Equal((NativeGateErrorCode.NativeMethodInvocationFailed, "callId"), (failure.ErrorCode, Assert.Single(failure.Context.Keys)));
        Assert.IsType<IOException>(failure.InnerException);
    }

    [Fact]
    public async Task ACallThatHangsHoldsUpNobodyForEverAndWhatWasGivenUpMeanwhileNeverRuns()
    {
        using var end = new ManualResetEventSlim();
        bool ran = false;
        int lateId = 0;
        // This action only notes its id. The reply comes after the two timeouts, so waiting for a
        // reply must not be bound by the limit given to the gate.
        var late = _gate.InvokeAsync(callId => lateId = callId);
        var hanging = _gate.Invoke<bool>(() => { end.Wait(); return true; });
        // Waits in line behind the hanging call, so its time runs out before its function has
        // started.
        var behind = _gate.Invoke<bool>(() => ran = true);
        await Assert.ThrowsAsync<TimeoutException>(() => hanging);
        await Assert.ThrowsAsync<TimeoutException>(() => behind);
        end.Set();
        // Calls run in order, so this answer proves that the thread has already passed the place
        // of the abandoned call. Without it, the check of ran could come too early.
        Assert.Equal("next", await _gate.Invoke<string>(() => "next"));
        Assert.False(ran);
        _gate.ReplyRequest(TestVendor.Reply(lateId, "at last"));
        Assert.Equal("at last", await late);
    }

    [Fact]
    public async Task OnlyTheFirstReplyCounts()
    {
        using var log = new LogWatch();
        int id = 0;
        var answer = _gate.InvokeAsync(callId =>
        {
            id = callId;
            // The reply arrives while the action is still running, so the gate must know the
            // request before it starts the action.
            _gate.ReplyRequest(TestVendor.Reply(callId, new object?[] { 1, null, 2.5f }));
            _gate.ReplyRequest(TestVendor.Reply(callId, "again"));
        });
        // The null is dropped and the float 2.5f arrives as the double 2.5.
        Assert.Equal(new object[] { 1, 2.5 }, (IEnumerable)(await answer)!);
        _gate.ReplyRequest(null);
        _gate.ReplyRequest("nonsense");
        Assert.Equal(
            [$"ReplyRequest: Request not found for callId {id}.", "ReplyRequest: Result is null.", "ReplyRequest: Result is no map."],
            log.Of("AndroidNativeGate"));
    }

    [Fact]
    public async Task AFailedReplySaysWhatThePluginKnows()
    {
        using var log = new LogWatch();
        // The map has neither a message nor a code, so the expected text shows the defaults, with
        // the entries of errorDetails added to the context. The callId is 1 because this is the
        // first call of a fresh gate.
        var failure = await Assert.ThrowsAsync<NativeReplyRequestException>(() => _gate.InvokeAsync(callId => _gate.ReplyRequest(
            new Dictionary<string, object?> { ["callId"] = callId, ["success"] = false, ["errorDetails"] = new Hashtable { ["quota"] = 3 } })));
        Assert.Equal("[NativeReplyRequsetFailed] 原生请求响应处理失败: Unknown error occurred\nContext: callId=1, errorCode=UNKNOWN_ERROR, quota=3", failure.Message);
        Assert.StartsWith(failure.Message + "\nStackTrace: ", Assert.Single(log.Of(nameof(NativeReplyRequestException))));
    }

    [Fact]
    public async Task ItsThreadEndsWithItAndWhatWaitsIsCancelled()
    {
        Thread? thread = null;
        await _gate.Invoke<object?>(() => thread = Thread.CurrentThread);
        var waiting = _gate.InvokeAsync(_ => { });
        _gate.Dispose();
        // The thread must be gone as soon as Dispose returns, so Dispose has to wait for it. The
        // test class disposes the gate once more afterwards, which must do no harm.
        Assert.False(thread!.IsAlive);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => waiting);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => _gate.Invoke<bool>(() => true));
    }

    [Fact]
    public void NoActionIsRefused()
    {
        using var transport = new NativeTransport("test");
        Assert.False(transport.Dispatch(null));
    }

    [Fact]
    public void ForeignValuesBecomePlainOnes()
    {
        // The entry with the null value disappears, the key 7 becomes text, and the whole decimal
        // 2m becomes "2", while 2.5m below becomes a double.
        Assert.Equal(new Dictionary<string, object?> { ["a"] = 1, ["7"] = "2" }, AndroidConvertor.ToPlain(new Hashtable { ["a"] = 1, ["b"] = null, [7] = 2m }));
        Assert.Equal(2.5, AndroidConvertor.ToPlain(2.5m));
        Assert.Equal("2", AndroidConvertor.ToPlain((short)2));
        // A list that contains itself would be converted without end. The result is ten nested
        // lists of one element each, and the innermost holds the type name in place of another
        // list.
        var endless = new ArrayList();
        endless.Add(endless);
        object? plain = AndroidConvertor.ToPlain(endless);
        for (int depth = 1; depth <= 10; depth++)
            plain = Assert.Single((IList)plain!);
        Assert.Equal(typeof(ArrayList).FullName, plain);
    }
}
