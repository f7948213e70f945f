using Engine;

namespace TQ;

/// <summary>Something that the <see cref="Messenger"/> carries.</summary>
public interface IMessage;

/// <summary>Messages that wait for the next run, in their order. Any thread may add some.</summary>
public sealed class MessageQueue
{
    readonly Lock _gate = new();
    List<IMessage> _waiting = [], _running = [];

    public void Enqueue(IMessage message)
    {
        lock (_gate)
            _waiting.Add(message);
    }

    /// <summary>Hands out what waits now; what comes meanwhile waits for the next run. A failure is logged and keeps no other message.</summary>
    public void Run(Action<IMessage> dispatch)
    {
        lock (_gate)
            (_waiting, _running) = (_running, _waiting);
        for (int i = 0; i < _running.Count; i++)
            Isolated.Raise(dispatch, _running[i]);
        _running.Clear();
    }

    /// <summary>Drops all messages, also those that a run has not come to yet.</summary>
    public void Clear()
    {
        lock (_gate)
            _waiting.Clear();
        _running.Clear();
    }
}
