using Engine;

namespace Pelko;

public delegate void TimerElapsedHandler();

/// <summary>Calls a handler on the main thread after some real time, once or again and again.</summary>
public sealed class UniTimer : IDisposable
{
    readonly TimeSpan _duration;
    readonly bool _isPeriodic;
    readonly TimerElapsedHandler _elapsed;
    readonly Lock _lock = new();
    CancellationTokenSource? _cts;
    bool _isDisposed;

    UniTimer(TimeSpan duration, bool isPeriodic, TimerElapsedHandler elapsed)
    {
        _duration = duration;
        _isPeriodic = isPeriodic;
        _elapsed = elapsed;
    }

    /// <summary>Whether the timer waits to call its handler.</summary>
    public bool IsActive => _cts is not null;

    /// <summary>A timer that calls once. It waits for <see cref="Start"/>.</summary>
    public static UniTimer Delayed(TimeSpan duration, TimerElapsedHandler elapsed) => new(duration, false, elapsed);

    /// <summary>A timer that calls until disposed. It waits for <see cref="Start"/>.</summary>
    public static UniTimer Periodic(TimeSpan interval, TimerElapsedHandler elapsed) => new(interval, true, elapsed);

    /// <summary>A running or disposed timer stays as it is.</summary>
    public void Start()
    {
        lock (_lock)
        {
            if (_isDisposed)
            {
                Log.D("Timer disposed.");
                return;
            }
            if (IsActive)
            {
                Log.W("Timer already started.");
                return;
            }
            _cts = new CancellationTokenSource();
            Wait(_cts).Forget();
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isDisposed = true;
            _cts?.Cancel();
            _cts = null;
        }
    }

    async Task Wait(CancellationTokenSource cts)
    {
        try
        {
            do
            {
                await RealClock.Wait(Math.Floor(_duration.TotalMilliseconds) / 1000, cts.Token);
                if (!_isPeriodic)
                    End(cts);
                _elapsed();
            }
            while (_isPeriodic && !cts.IsCancellationRequested);
        }
        catch (OperationCanceledException)
        {
            Log.D("Timer cancelled!");
        }
        finally
        {
            End(cts);
        }
    }

    void End(CancellationTokenSource cts)
    {
        lock (_lock)
        {
            if (_cts == cts)
                _cts = null;
        }
    }
}
