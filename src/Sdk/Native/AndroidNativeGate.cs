using System.Collections.Concurrent;
using Pelko.SDK.Norvex.Logger;

namespace Pelko.Norvex.Platform.Native;

/// <summary>
/// Calls a plugin on a thread of its own, so that a slow one holds up nobody. Every call ends: with the answer, with a failure, or
/// cancelled with the gate. May be used from any thread.
/// </summary>
/// <param name="callPatience">How long <see cref="Invoke"/> waits; 5 s when left out.</param>
public sealed class AndroidNativeGate(TimeSpan? callPatience = null) : IDisposable
{
    const string Tag = "AndroidNativeGate";

    readonly NativeTransport _transport = new(Tag);
    readonly ConcurrentDictionary<int, TaskCompletionSource<object?>> _requests = [];
    int _lastCallId;

    /// <summary>Asks for something that the plugin answers at once.</summary>
    /// <exception cref="TimeoutException">The plugin hangs.</exception>
    public async Task<T> Invoke<T>(Func<object?> call)
    {
        object? answer = await Ask((_, request) => request.TrySetResult(call()), callPatience ?? TimeSpan.FromSeconds(5)).ConfigureAwait(false);
        if (answer is null && default(T) is null)
            return default!;
        return answer is T expected ? expected : throw new NativeMethodInvocationException($"{typeof(T).Name} expected, not {answer ?? "null"}");
    }

    /// <summary>Asks for something that the plugin answers later, through <see cref="ReplyRequest"/>. That may take as long as it likes.</summary>
    /// <param name="call">Gets the number that the reply must carry.</param>
    public Task<object?> InvokeAsync(Action<int> call) => Ask((callId, _) =>
    {
        try
        {
            call(callId);
        }
        catch (Exception e)
        {
            throw new NativeMethodInvocationException("Async invocation failed", new Dictionary<string, string> { ["callId"] = $"{callId}" }, e);
        }
    }, Timeout.InfiniteTimeSpan);

    /// <param name="reply">A map of "callId", "success", and "result" or "message", "errorCode" and "errorDetails".</param>
    public void ReplyRequest(object? reply)
    {
        if (AndroidConvertor.ToPlain(reply) is not IReadOnlyDictionary<string, object?> fields)
            Log.E($"ReplyRequest: Result is {(reply is null ? "null" : "no map")}.", Tag);
        else if (fields.GetValueOrDefault("callId") is not int callId || !_requests.TryRemove(callId, out var request))
            Log.E($"ReplyRequest: Request not found for callId {fields.GetValueOrDefault("callId")}.", Tag);
        else if (fields.GetValueOrDefault("success") is true)
            request.TrySetResult(fields.GetValueOrDefault("result"));
        else
            request.TrySetException(Failure(callId, fields));
    }

    /// <summary>Ends the thread, and cancels all that waits.</summary>
    public void Dispose()
    {
        _transport.Dispose();
        foreach (var request in _requests.Values)
            request.TrySetCanceled();
    }

    async Task<object?> Ask(Action<int, TaskCompletionSource<object?>> call, TimeSpan patience)
    {
        int callId = Interlocked.Increment(ref _lastCallId);
        var request = new TaskCompletionSource<object?>(TaskCreationOptions.RunContinuationsAsynchronously);
        _requests[callId] = request;
        try
        {
            if (!_transport.Dispatch(Call))
                throw new OperationCanceledException("The gate has ended");
            return await request.Task.WaitAsync(patience).ConfigureAwait(false);
        }
        catch (CodedException<NativeGateErrorCode> failure)
        {
            failure.LogException(LogLevel.Error);
            throw;
        }
        finally
        {
            _requests.TryRemove(callId, out _);
        }

        void Call()
        {
            if (!_requests.ContainsKey(callId))
                return; // Whoever asked has given up.
            try
            {
                call(callId, request);
            }
            catch (Exception e)
            {
                request.TrySetException(e);
            }
        }
    }

    static NativeReplyRequestException Failure(int callId, IReadOnlyDictionary<string, object?> fields)
    {
        var context = new Dictionary<string, string>
        {
            ["callId"] = callId.ToString(),
            ["errorCode"] = fields.GetValueOrDefault("errorCode") as string ?? "UNKNOWN_ERROR",
        };
        if (fields.GetValueOrDefault("errorDetails") is IReadOnlyDictionary<string, object?> details)
        {
            foreach (var (key, value) in details)
                context[key] = value?.ToString() ?? "";
        }
        string message = fields.GetValueOrDefault("message") is string { Length: > 0 } told ? told : "Unknown error occurred";
        Log.E($"ReplyRequest: Error for callId {callId}: {context["errorCode"]} - {message}", Tag);
        return new(message, context);
    }
}
