using Engine;
using LogLevel = Pelko.SDK.Norvex.Logger.LogLevel;

namespace Pelko;

/// <summary>
/// The SDK's log: to the console, to the recent records and to files. It never throws back into the caller.
/// The short forms' last flag is accepted and has no effect.
/// </summary>
public static class Log
{
    static readonly Static<SdkLog> _current = new();

    static SdkLog Instance => _current.GetOrMake(() => new SdkLog());

    public static void Verbose(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Verbose, message, tag, exception);

    public static void Debug(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Debug, message, tag, exception);

    public static void Info(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Info, message, tag, exception);

    public static void Warning(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Warning, message, tag, exception);

    public static void Error(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Error, message, tag, exception);

    public static void Fatal(string message, string tag = "", Exception? exception = null) => Instance.Write(LogLevel.Fatal, message, tag, exception);

    /// <param name="level">One of <see cref="LogLevel"/>.</param>
    internal static void Write(int level, string message, string tag = "", Exception? exception = null) => Instance.Write(level, message, tag, exception);

    public static void V(string message, string tag = "", Exception? exception = null) => Verbose(message, tag, exception);

    public static void D(string message, string tag = "", Exception? exception = null, bool flag = false) => Debug(message, tag, exception);

    public static void I(string message, string tag = "", Exception? exception = null, bool flag = false) => Info(message, tag, exception);

    public static void W(string message, string tag = "", Exception? exception = null, bool flag = false) => Warning(message, tag, exception);

    public static void E(string message, string tag = "", Exception? exception = null, bool flag = false) => Error(message, tag, exception);

    /// <summary>Opens the log files and writes what was logged before. Only the first call counts.</summary>
    /// <param name="persistentLogFileSize">Bytes per file.</param>
    /// <param name="persistentLevel">Lowest level written to files; <see cref="SdkLog.Silent"/> opens no files.</param>
    /// <param name="runtimeLevel">Lowest level that the console and the trackers get.</param>
    public static void Init(string appName, int persistentLogFileSize, int persistentLogCount, int persistentLevel, int runtimeLevel) =>
        Instance.Init(appName, persistentLogFileSize, persistentLogCount, persistentLevel, runtimeLevel);

    public static void SetRuntimeLevel(int level) => Instance.RuntimeLevel = level;

    public static void SetPersistentLevel(int level) => Instance.PersistentLevel = level;

    /// <summary>A tracker hears each record at or above the runtime level, on the thread that logs.</summary>
    public static void AddTracker(Action<LogRecord> tracker) => Instance.AddTracker(tracker);

    public static void RemoveTracker(Action<LogRecord> tracker) => Instance.RemoveTracker(tracker);

    /// <summary>The most recent records, oldest first.</summary>
    /// <param name="filterTag">Null or empty for all tags.</param>
    public static IReadOnlyList<LogRecord> DumpRecords(string? filterTag = null) => Instance.DumpRecords(filterTag);

    /// <summary>While not listening, nothing is recorded and trackers hear nothing.</summary>
    public static void SetListening(bool listening) => Instance.Listening = listening;
}
