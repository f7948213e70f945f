using Engine;

namespace Pelko;

/// <summary>Keeps what is asked for before a service can do it, and does it then, in the order in which it came. For any thread.</summary>
sealed class EarlyActions
{
    const int Most = 200;

    readonly Lock _gate = new();
    readonly Queue<Action> _waiting = [];
    bool _isOpen;

    /// <summary>Does it now or later. Too many that wait are an error, and the newest is dropped.</summary>
    /// <param name="ifLate">Follows an action that had to wait.</param>
    /// <returns>Whether it is done.</returns>
    public bool Do(Action action, Action? ifLate = null)
    {
        lock (_gate)
        {
            if (!_isOpen)
            {
                if (_waiting.Count < Most)
                    _waiting.Enqueue(ifLate is null ? action : () => { action(); ifLate(); });
                else
                    Log.E($"PendingAction Cache reach max limit: {Most}，other action will be dropped!");
                return false;
            }
        }
        action();
        return true;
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
