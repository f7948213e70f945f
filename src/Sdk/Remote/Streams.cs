namespace Pelko.Remote;

/// <summary>A value that can be watched. Handlers run one after the other on the thread that emits; one that throws ends the round.</summary>
public sealed class BehaviorStream<T>(T initialValue)
{
    /// <summary>Those added directly hear only what comes.</summary>
    public event Action<T>? Handlers;

    public T Value { get; private set; } = initialValue;

    /// <summary>Calls the handler at once with the present value, and then with each that is emitted, changed or not.</summary>
    /// <returns>Ends that when disposed.</returns>
    public IDisposable Subscribe(Action<T> handler)
    {
        Handlers += handler;
        handler(Value);
        return new StreamSubscription(() => Handlers -= handler);
    }

    public void Emit(T value)
    {
        Value = value;
        Handlers?.Invoke(value);
    }
}

/// <summary>Things that happen, for whoever listens then.</summary>
public sealed class EventStream<T>
{
    public event Action<T>? Handlers;

    public void Emit(T value) => Handlers?.Invoke(value);
}

/// <summary>Runs an action when it is disposed for the first time.</summary>
public sealed class StreamSubscription(Action unsubscribe) : IDisposable
{
    Action? _unsubscribe = unsubscribe;

    public void Dispose() => Interlocked.Exchange(ref _unsubscribe, null)?.Invoke();
}
