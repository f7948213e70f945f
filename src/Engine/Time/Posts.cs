namespace Engine;

/// <summary>What other threads hand to the main one, and where awaited tasks come back.</summary>
sealed class Posts : SynchronizationContext
{
    readonly int _thread = Environment.CurrentManagedThreadId;
    readonly Lock _gate = new();
    readonly AutoResetEvent _arrival = new(false);
    List<Action> _posted = [], _running = [];
    volatile bool _ended;

    public bool IsMine => Environment.CurrentManagedThreadId == _thread;

    public void Add(Action action)
    {
        lock (_gate)
            _posted.Add(action);
        if (!IsMine)
            _arrival.Set();
    }

    /// <summary>Sleeps until another thread has posted something, at most for this time.</summary>
    /// <returns>Whether something was posted.</returns>
    public bool WaitForOthers(TimeSpan most) => _arrival.WaitOne(most);

    public override void Post(SendOrPostCallback callback, object? state) => Add(() => callback(state));

    public override void Send(SendOrPostCallback callback, object? state) => MainThread.Invoke(() => callback(state));

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Frees the threads that still wait for this one.</summary>
    public void End() => _ended = true;

    public void ThrowIfEnded()
    {
        if (_ended)
            throw new OperationCanceledException("The game has ended");
    }

    /// <summary>Runs what was posted before this call; what is posted meanwhile waits for the next frame.</summary>
    public void Run()
    {
        lock (_gate)
            (_posted, _running) = (_running, _posted);
        foreach (var action in _running)
            Isolated.Raise(action);
        _running.Clear();
    }
}
