using System.Collections.Concurrent;

namespace Pelko.Norvex.Platform.Native;

/// <summary>A thread of its own that runs actions one after another, in the order in which they came. One that throws ends itself alone.</summary>
public sealed class NativeTransport : IDisposable
{
    const int LongestEnd = 1000;

    readonly BlockingCollection<Action> _actions = [];
    readonly Thread _looper;
    volatile bool _ends;

    public NativeTransport(string name)
    {
        _looper = new Thread(Loop) { Name = name, IsBackground = true };
        _looper.Start();
    }

    /// <summary>Returns at once. May be called from any thread.</summary>
    /// <returns>False when the thread has ended, or there is no action.</returns>
    public bool Dispatch(Action? action)
    {
        if (_ends)
        {
            Log.W(_looper.Name + " is disposed");
            return false;
        }
        if (action is null)
        {
            Log.W("Action is null");
            return false;
        }
        _actions.Add(action);
        return true;
    }

    /// <summary>Lets the running action finish, for a second at most. Those that wait never run.</summary>
    public void Dispose()
    {
        _ends = true;
        // Wakes the thread without an exception, whose way through cold code takes long on a busy machine.
        _actions.Add(static () => { });
        if (!_looper.Join(LongestEnd))
            Log.W(_looper.Name + " thread did not stop gracefully");
    }

    void Loop()
    {
        foreach (var action in _actions.GetConsumingEnumerable())
        {
            if (_ends)
                return;
            Run(action);
        }
    }

    static void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.W("Task execution exception: " + e);
        }
    }
}
