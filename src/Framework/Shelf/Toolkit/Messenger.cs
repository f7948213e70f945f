using Engine;

namespace TQ;

/// <summary>Carries messages to whoever subscribed to their type, in the next frame. Only <see cref="MessageQueue"/> is for any thread.</summary>
public sealed class Messenger : SingleBehavior<Messenger>
{
    readonly MessageQueue _queue = new();
    readonly Dictionary<Type, Delegate> _handlers = [];
    readonly Dictionary<Type, Action<IMessage>> _subscribers = [];

    /// <summary>A message that nobody subscribed to by now is dropped.</summary>
    public void Publish<T>(T message) where T : IMessage
    {
        if (_subscribers.ContainsKey(typeof(T)))
            _queue.Enqueue(message);
    }

    /// <summary>A handler that subscribes twice is called twice.</summary>
    public void Subscribe<T>(Action<T> handler) where T : IMessage
    {
        _handlers[typeof(T)] = Delegate.Combine(_handlers.GetValueOrDefault(typeof(T)), handler);
        _subscribers[typeof(T)] = message => Isolated.Raise((Action<T>)_handlers[typeof(T)], (T)message);
    }

    /// <summary>Takes one subscription of the handler away.</summary>
    public void Unsubscribe<T>(Action<T> handler) where T : IMessage
    {
        if (Delegate.Remove(_handlers.GetValueOrDefault(typeof(T)), handler) is { } rest)
            _handlers[typeof(T)] = rest;
        else
            UnsubscribeAll<T>();
    }

    public void UnsubscribeAll<T>() where T : IMessage
    {
        _handlers.Remove(typeof(T));
        _subscribers.Remove(typeof(T));
    }

    protected override void OnUpdate() => _queue.Run(Dispatch);

    protected override void OnQuit()
    {
        _queue.Clear();
        _handlers.Clear();
        _subscribers.Clear();
    }

    void Dispatch(IMessage message) => _subscribers.GetValueOrDefault(message.GetType())?.Invoke(message);
}
