using Engine;
using Pelko;
using TQ;

namespace QXGame;

public sealed partial class QxCrashReporter
{
    const int SampleSeconds = 10, SpikeThreads = 600;

    static readonly int[] _sessionBounds = [10, 30, 60, 120, 300, 600, 1200, 1800, 3600, 7200, 14400, 28800];
    static readonly int[] _threadBounds = [50, 100, 200, 300, 500, 1000];
    static readonly int[] _availableBounds = [256, 512, 768, 1024, 1536, 2048];
    static readonly int[] _memoryBounds = [32, 64, 128, 256, 512, 1024];

    float _sessionSeconds;
    long _enginePeak;
    int _lowMemoryEvents;

    /// <summary>Lets the session grow older. Its age is told roughly.</summary>
    public void TickSession(float seconds)
    {
        float before = _sessionSeconds;
        _sessionSeconds += seconds;
        foreach (int bound in _sessionBounds)
        {
            if (before < bound && bound <= _sessionSeconds)
                Set("session_duration", bound);
        }
    }

    public void ReportFigures(MachineFigures now)
    {
        if (now.Threads > 0 && Set("active_thread_count", now.Threads) && SetRange("active_thread_count_bucket", now.Threads, _threadBounds)
            && now.Threads > SpikeThreads)
            AddStep($"thread spike: count={now.Threads} bucket={RangeOf(now.Threads, _threadBounds)}");
        Set("mem_quell_heap_mb", now.Heap);
        SetRange("mem_quell_heap_bucket", now.Heap, _memoryBounds);
        Set("mem_torvik_alloc_mb", now.Engine);
        SetRange("mem_torvik_alloc_bucket", now.Engine, _memoryBounds);
        Set("mem_torvik_alloc_peak_mb", _enginePeak = Math.Max(_enginePeak, now.Engine));
        ReportAvailable("mem_avail", now.Available);
    }

    async Task StartSession()
    {
        Set("session_duration", 0);
        var start = await Task.Run(MachineFigures.Read);
        ReportAvailable("mem_avail_at_start", start.Available);
        ReportFigures(start);
        while (true)
        {
            await Clock.Wait(SampleSeconds);
            TickSession(SampleSeconds);
            ReportFigures(await Task.Run(MachineFigures.Read));
        }
    }

    void ReportAvailable(string key, long megabytes)
    {
        if (megabytes <= 0)
            return;
        Set($"{key}_mb", megabytes);
        SetRange($"{key}_bucket", megabytes, _availableBounds);
    }

    void ReportLowMemory()
    {
        _lowMemoryEvents++;
        var (heap, engine, android) = (RuntimeInfo.ManagedHeapMemory, RuntimeInfo.EngineAllocatedMemory, RuntimeInfo.GetAndroidMemorySnapshot());
        Log.W($"[QxCrashReporter] low memory event #{_lowMemoryEvents} quell={heap}MB torvik={engine}MB");
        Set("mem_low_memory_event_count", _lowMemoryEvents);
        AddStep($"low_memory count={_lowMemoryEvents} quell={heap}MB torvik={engine}MB pss={RuntimeInfo.AndroidPss}MB"
            + $" nativeHeap={android.NativeHeapAllocated}MB avail={android.AvailableMemory}MB lowMem={android.LowMemory}");
    }

    bool SetRange(string key, long value, int[] bounds) => Set(key, RangeOf(value, bounds));

    /// <summary>Such as "256-511", or "1024+" from the last bound on.</summary>
    static string RangeOf(long value, int[] bounds)
    {
        int next = Array.FindIndex(bounds, bound => value < bound);
        return next < 0 ? $"{bounds[^1]}+" : $"{(next == 0 ? 0 : bounds[next - 1])}-{bounds[next] - 1}";
    }
}
