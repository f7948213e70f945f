namespace Engine;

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
            Isolated.Raise(action);
        running.Clear();
    }
}
