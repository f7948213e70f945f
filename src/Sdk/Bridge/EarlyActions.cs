using Engine;

namespace Pelko;

/// <summary>Keeps what is asked for before the SDK can do it, and does it then, in the order in which it came. For any thread.</summary>
sealed class EarlyActions
{
    const int Most = 200;

    readonly Lock _gate = new();
    readonly Queue<Action> _waiting = [];
    bool _isOpen;

    /// <summary>Does it now or later. Too many that wait are an error, and the newest is dropped.</summary>
    public void Do(Action action)
    {
        lock (_gate)
        {
            if (!_isOpen)
            {
                if (_waiting.Count < Most)
                    _waiting.Enqueue(action);
                else
                    Log.E($"PendingAction Cache reach max limit: {Most}，other action will be dropped!");
                return;
            }
        }
        action();
    }

    /// <summary>Does all that waits; nothing that comes meanwhile gets before it.</summary>
    public void Open()
    {
        lock (_gate)
        {
            while (_waiting.TryDequeue(out var action))
                Isolated.Raise(action);
            _isOpen = true;
        }
    }
}
