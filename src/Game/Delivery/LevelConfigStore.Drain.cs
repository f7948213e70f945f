using Engine;
using Pelko;

namespace QXGame;

public sealed partial class LevelConfigStore
{
    const int DrainConcurrency = 3;

    /// <summary>Milliseconds of game time after each download that was begun.</summary>
    const int DrainDispatchGapMs = 100;
    const double DrainIdlePollSec = 0.25;

    /// <summary>How long one frame may be held up by looking at files, in seconds.</summary>
    const double FrameBudget = 0.004;

    /// <summary>Known to lie on the disk.</summary>
    readonly HashSet<string> _drainReady = [];

    /// <summary>Not tried again before the next start of the game.</summary>
    readonly HashSet<string> _drainGaveUpPaths = [];

    Drain? _drain;
    bool _draining, _drainCompleted;

    /// <summary>What is to be fetched, and who hears of it.</summary>
    sealed record Drain(string[] Paths, Action<int, int>? OnStart, Action<int, int, float>? OnComplete)
    {
        public double Begin { get; } = RealClock.Now;
    }

    /// <summary>
    /// Brings levels to the disk in the background, so that they are there when the player reaches them. A request that comes
    /// while one is at work takes its place; the same one again does nothing.
    /// </summary>
    /// <param name="onStart">Hears how many there are, and how many of them lie on the disk already.</param>
    /// <param name="onComplete">Hears how many came and how many were given up, and the seconds that it took.</param>
    public void RequestDrain(IReadOnlyList<string>? paths, Action<int, int>? onStart, Action<int, int, float>? onComplete)
    {
        if (paths is null)
            return;
        if (paths.Count == 0)
        {
            Tell("start", () => onStart?.Invoke(0, 0));
            Tell("end", () => onComplete?.Invoke(0, 0, 0));
            return;
        }
        if (_drainCompleted && _drain!.Paths.SequenceEqual(paths))
            return;
        _drain = new Drain([.. paths], onStart, onComplete);
        if (!_draining)
            DrainLoop().Forget();
    }

    async Task DrainLoop()
    {
        (_draining, _drainCompleted) = (true, false);
        try
        {
            var first = _drain!;
            int cached = await CountReadyCachedAsync(first.Paths);
            Tell("start", () => _drain!.OnStart?.Invoke(first.Paths.Length, cached));
            var results = new List<Task<bool?>>();
            while (await DispatchAll(results) || _inflightPreload.Count > 0)
                await RealClock.Wait(DrainIdlePollSec);
            var ended = await Task.WhenAll(results);
            _drainCompleted = true;
            Tell("end", () => _drain!.OnComplete?.Invoke(
                ended.Count(static came => came == true), ended.Count(static came => came == false), (float)(RealClock.Now - first.Begin)));
        }
        finally
        {
            _draining = false;
        }
    }

    /// <summary>Begins to fetch whatever is missing, a few at a time.</summary>
    /// <returns>Whether anything was.</returns>
    async Task<bool> DispatchAll(List<Task<bool?>> results)
    {
        int before = results.Count;
        foreach (var path in _drain!.Paths)
        {
            if (_inflightPreload.Has(path) || _drainGaveUpPaths.Contains(path) || TryMarkCachedReady(path))
                continue;
            if (!IsNeededInMemory(path))
                _memoryCache.Remove(path);
            await Clock.Until(() => _inflightPreload.Count < DrainConcurrency);
            results.Add(DrainOne(path));
            await Clock.Wait(DrainDispatchGapMs / 1000.0);
        }
        return results.Count > before;
    }

    /// <returns>Whether the file lies on the disk now; null when it had been given up before.</returns>
    async Task<bool?> DrainOne(string path)
    {
        string? json;
        bool isKept;
        _inflightPreload.Add(path);
        try
        {
            json = await _fileStore.GetJsonAsync(path, text => ValidateLevelJson(text, path));
            isKept = json is not null && await _fileStore.TryGetCachedJsonAsync(path, text => ValidateLevelJson(text, path)) is not null;
        }
        finally
        {
            _inflightPreload.Remove(path);
        }
        if (isKept)
        {
            MarkReady(path);
            return true;
        }
        if (json is not null)
            Log.W($"[LevelDelivery] 排空下载未能持久化，{(IsNeededInMemory(path) ? "保留前台热路径内存结果，" : "")}本会话整批不再重放: {path}");
        return _drainGaveUpPaths.Add(path) ? false : null;
    }

    async Task<int> CountReadyCachedAsync(IEnumerable<string> paths)
    {
        int count = 0;
        var watch = System.Diagnostics.Stopwatch.StartNew();
        foreach (var path in paths)
        {
            count += TryMarkCachedReady(path) ? 1 : 0;
            if (watch.Elapsed.TotalSeconds < FrameBudget)
                continue;
            await Clock.NextFrame();
            watch.Restart();
        }
        return count;
    }

    /// <summary>Whether a level lies on the disk, ready to be played. Its copy in memory is no longer needed then.</summary>
    bool TryMarkCachedReady(string path)
    {
        bool isKnown = _drainReady.Contains(path) && !IsNeededInMemory(path);
        if (!isKnown && !IsPersistedReady(path))
        {
            _drainReady.Remove(path);
            return false;
        }
        MarkReady(path);
        return true;
    }

    void MarkReady(string path)
    {
        _memoryCache.Remove(path);
        _protectedPaths.Remove(path);
        _drainReady.Add(path);
    }

    bool IsNeededInMemory(string path) => _foregroundPreload.Has(path) || _protectedPaths.Contains(path);

    static void Tell(string what, Action call)
    {
        try
        {
            call();
        }
        catch (Exception fault)
        {
            Log.E($"[LevelDelivery] drain_{what} 回调异常（已隔离）: {fault}");
        }
    }
}
