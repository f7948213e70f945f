using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>The thread that owns the game. Awaited tasks come back to it by themselves.</summary>
public static class MainThread
{
    const int LookForEnd = 50;

    /// <summary>Whether the caller runs on it.</summary>
    public static bool IsCurrent => Stage.Current.Posts.IsMine;

    /// <summary>Runs the action in a later frame and returns at once. May be called from any thread.</summary>
    public static void Post(Action action) => Stage.Current.Posts.Add(action);

    /// <summary>Runs the action at once on the main thread; from elsewhere it blocks until done and passes on its failure.</summary>
    /// <exception cref="OperationCanceledException">The game ended first.</exception>
    public static void Invoke(Action action)
    {
        var posts = Stage.Current.Posts;
        if (posts.IsMine)
        {
            action();
            return;
        }
        var done = new ManualResetEventSlim();
        ExceptionDispatchInfo? failure = null;
        posts.Add(() =>
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                failure = ExceptionDispatchInfo.Capture(e);
            }
            finally
            {
                done.Set();
            }
        });
        while (!done.Wait(LookForEnd))
            posts.ThrowIfEnded();
        failure?.Throw();
    }
}

/// <summary>What other threads hand to the main one, and where awaited tasks come back.</summary>
sealed class Posts : SynchronizationContext
{
    readonly int thread = Environment.CurrentManagedThreadId;
    readonly Lock gate = new();
    readonly AutoResetEvent arrival = new(false);
    List<Action> posted = [], running = [];
    volatile bool ended;

    public bool IsMine => Environment.CurrentManagedThreadId == thread;

    public void Add(Action action)
    {
        lock (gate)
            posted.Add(action);
        if (!IsMine)
            arrival.Set();
    }

    /// <summary>Sleeps until another thread has posted something, at most for this time.</summary>
    /// <returns>Whether something was posted.</returns>
    public bool WaitForOthers(TimeSpan most) => arrival.WaitOne(most);

    public override void Post(SendOrPostCallback callback, object? state) => Add(() => callback(state));

    public override void Send(SendOrPostCallback callback, object? state) => MainThread.Invoke(() => callback(state));

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Frees the threads that still wait for this one.</summary>
    public void End() => ended = true;

    public void ThrowIfEnded()
    {
        if (ended)
            throw new OperationCanceledException("The game has ended");
    }

    /// <summary>Runs what was posted before this call; what is posted meanwhile waits for the next frame.</summary>
    public void Run()
    {
        lock (gate)
            (posted, running) = (running, posted);
        foreach (var action in running)
        {
            try
            {
                action();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure);
            }
        }
        running.Clear();
    }
}

public static class TaskExtensions
{
    /// <summary>Lets a task run that nobody awaits. Its failure is logged; being cancelled is none.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "Task that nobody awaited");
        }
    }
}
