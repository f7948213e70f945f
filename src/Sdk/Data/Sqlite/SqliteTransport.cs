using System.Collections.Concurrent;

namespace Pelko;

/// <summary>Runs database calls one after another, in the order sent, on a thread of its own.</summary>
public sealed class SqliteTransport(ISqlitePlugin plugin)
{
    const string Tag = "SqliteTransport";

    /// <summary>The thread that all databases of the process share.</summary>
    public static readonly SqliteTransport Shared = new(new SqlitePlugin());

    readonly BlockingCollection<Action> _calls = [];
    readonly Lock _startLock = new();
    Thread? _thread;

    /// <summary>Completes away from the database thread, so a caller may block on it or go on with long work.</summary>
    public Task<object?> Send(MethodCall call)
    {
        var answer = new TaskCompletionSource<object?>(TaskCreationOptions.RunContinuationsAsynchronously);
        _calls.Add(() => Run(call, answer));
        EnsureRunning();
        return answer.Task;
    }

    void Run(MethodCall call, TaskCompletionSource<object?> answer)
    {
        try
        {
            answer.SetResult(plugin.Invoke(call));
        }
        catch (Exception e)
        {
            answer.SetException(e);
        }
    }

    void EnsureRunning()
    {
        if (_thread is { IsAlive: true })
            return;
        lock (_startLock)
        {
            if (_thread is { IsAlive: true })
                return;
            _thread = new Thread(Serve) { Name = Tag, IsBackground = true };
            _thread.Start();
            Log.D("SqliteTransport thread started/restarted", Tag);
        }
    }

    void Serve()
    {
        foreach (var call in _calls.GetConsumingEnumerable())
            call();
    }
}
