using System.Collections.Concurrent;
using Engine;
using Pelko.SDK.Norvex.Logger;
using EngineLevel = Engine.LogLevel;
using LogLevel = Pelko.SDK.Norvex.Logger.LogLevel;

namespace Pelko;

/// <summary>One line of the log as trackers see it.</summary>
/// <param name="Sequence">Counts from 1 through the whole run.</param>
public sealed record LogRecord(long Sequence, DateTime Time, int Level, string Tag, string Message);

/// <summary>
/// Formats log lines and hands each to the console, the recent records, the trackers and the log files. The files also get
/// what the engine logs, since whoever starts the game from a window sees no console.
/// </summary>
public sealed class SdkLog : IDisposable
{
    public const int MaxRecords = 2000;

    /// <summary>The persistent level at which nothing is written to files.</summary>
    public const int Silent = 65535;

    const string PersistentName = "pelkosdk";

    [ThreadStatic]
    static bool _isShowing;

    readonly ConcurrentQueue<LogRecord> _records = new();
    readonly ConcurrentQueue<string> _early = new();
    readonly Lock _fileLock = new();
    volatile Action<LogRecord>[] _trackers = [];
    string _appName = "GAME";
    long _sequence;
    int _initialized;
    bool _fileOpen;

    public int PersistentLevel { get; set; } = LogLevel.Debug;

    public int RuntimeLevel { get; set; } = LogLevel.Verbose;

    public bool Listening { get; set; } = true;

    public void Init(string appName, int fileSize, int fileCount, int persistentLevel, int runtimeLevel)
    {
        if (Interlocked.Exchange(ref _initialized, 1) == 1)
            return;
        Logger.Instance.AddLogDelegate((level, message, tag, exception, _) => Write(level, message, tag, exception));
        _appName = appName;
        PersistentLevel = persistentLevel;
        RuntimeLevel = runtimeLevel;
        if (persistentLevel == Silent)
        {
            _early.Clear();
            return;
        }
        bool created = OfflineLog.CreateLogger(PersistentName, fileSize, 7, fileCount, false, FormatterMode.MAIN);
        lock (_fileLock)
        {
            while (created && _early.TryDequeue(out string? line))
                OfflineLog.LogMessage(PersistentName, line);
            _fileOpen = created;
        }
        EngineLog.Written += KeepEngineLine;
    }

    public void Write(int level, string message, string tag, Exception? exception)
    {
        if (level < RuntimeLevel && level < PersistentLevel)
            return;
        try
        {
            string line = Format(level, message, tag);
            if (exception is not null)
                line += $"\nException: {exception}";
            if (level >= RuntimeLevel)
                Show(level, tag, message, line);
            if (level >= PersistentLevel)
                Keep(line);
        }
        catch (Exception failure)
        {
            // This log would fail again.
            EngineLog.Exception(failure, "Logging failed");
        }
    }

    public void AddTracker(Action<LogRecord> tracker)
    {
        lock (_records)
            _trackers = [.. _trackers, tracker];
    }

    public void RemoveTracker(Action<LogRecord> tracker)
    {
        lock (_records)
            _trackers = _trackers.Where(t => t != tracker).ToArray();
    }

    public IReadOnlyList<LogRecord> DumpRecords(string? filterTag) =>
        _records.Where(r => string.IsNullOrEmpty(filterTag) || r.Tag == filterTag).ToList();

    public void Dispose() => EngineLog.Written -= KeepEngineLine;

    string Format(int level, string message, string tag)
    {
        var thread = Thread.CurrentThread;
        return $"[{_appName}] [{LogLevel.LevelTags[level]}] [{tag}] [{thread.Name}-{thread.ManagedThreadId}] {message}";
    }

    void Show(int level, string tag, string message, string line)
    {
        if (Listening)
        {
            var record = new LogRecord(Interlocked.Increment(ref _sequence), DateTime.Now, level, tag, message);
            _records.Enqueue(record);
            if (_records.Count > MaxRecords)
                _records.TryDequeue(out _);
            foreach (var tracker in _trackers)
                Tell(tracker, record);
        }
        _isShowing = true;
        try
        {
            EngineLog.Write(level switch
            {
                < LogLevel.Info => EngineLevel.Debug,
                LogLevel.Info => EngineLevel.Info,
                LogLevel.Warning => EngineLevel.Warning,
                _ => EngineLevel.Error,
            }, line);
        }
        finally
        {
            _isShowing = false;
        }
    }

    static void Tell(Action<LogRecord> tracker, LogRecord record)
    {
        try
        {
            tracker(record);
        }
        catch (Exception failure)
        {
            // This log would ask the same tracker again.
            EngineLog.Exception(failure, "Log tracker failed");
        }
    }

    void KeepEngineLine(EngineLevel engineLevel, string line)
    {
        // The engine counts the same levels from debug on.
        int level = (int)engineLevel + LogLevel.Debug;
        if (!_isShowing && level >= PersistentLevel)
            Keep(Format(level, line, "Engine"));
    }

    void Keep(string line)
    {
        lock (_fileLock)
        {
            if (_fileOpen)
            {
                OfflineLog.LogMessage(PersistentName, line);
                return;
            }
            _early.Enqueue(line);
            if (_early.Count > MaxRecords)
                _early.TryDequeue(out _);
        }
    }
}
