using Engine;

namespace Pelko;

/// <summary>Brings work from other threads to the one that owns the game.</summary>
public static class MainThreadDispatcher
{
    /// <summary>Where continuations and streams go to run on the main thread.</summary>
    public static SynchronizationContext Context { get; } = new MainThreadContext();

    public static bool IsMainThread() => MainThread.IsCurrent;

    /// <summary>Runs the action in a later frame and returns at once.</summary>
    public static void Post(Action action) => MainThread.Post(action);

    /// <summary>Runs the action at once where that can be, else in a later frame. An advertisement that covers the game holds back all that is posted.</summary>
    public static void Run(Action action)
    {
        if (IsMainThread())
            action();
        else
            Post(action);
    }

    /// <summary>Runs the action now on the main thread; from elsewhere it blocks until done and passes on its failure.</summary>
    public static void Invoke(Action action) => MainThread.Invoke(action);

    sealed class MainThreadContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) => MainThread.Post(() => d(state));

        public override void Send(SendOrPostCallback d, object? state) => MainThread.Invoke(() => d(state));
    }
}
