using Pelko.Norvex.Platform.Native;

namespace Pelko;

/// <summary>Runs database calls one after another, in the order sent, on a thread of its own.</summary>
public sealed class SqliteTransport(ISqlitePlugin plugin)
{
    /// <summary>The thread that all databases of the process share.</summary>
    public static readonly SqliteTransport Shared = new(new SqlitePlugin());

    readonly NativeTransport _thread = new(nameof(SqliteTransport));

    /// <summary>Completes away from the database thread, so a caller may block on it or go on with long work.</summary>
    public Task<object?> Send(MethodCall call)
    {
        var answer = new TaskCompletionSource<object?>(TaskCreationOptions.RunContinuationsAsynchronously);
        _thread.Dispatch(() => Run(call, answer));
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
}
