using Engine;

namespace Pelko.SDK.Norvex.Logger;

/// <summary>The levels of SDK log lines, lowest first.</summary>
public static class LogLevel
{
    public const int Verbose = 0;
    public const int Debug = 1;
    public const int Info = 2;
    public const int Warning = 3;
    public const int Error = 4;
    public const int Fatal = 5;

    /// <summary>What stands for each level in a line, by number.</summary>
    public static readonly IReadOnlyList<string> LevelTags = [" V ", " D ", " I ", " W ", " E ", " F "];
}

/// <summary>Receives every line of the plugin fronts.</summary>
public delegate void LogDelegate(int level, string message, string tag, Exception? exception, object? extras);

/// <summary>Hands the lines of plugin fronts to the registered sinks; without a sink they are dropped.</summary>
public sealed class Logger
{
    static readonly Static<Logger> _current = new();

    volatile LogDelegate[] _sinks = [];

    public static Logger Instance => _current.GetOrMake(() => new Logger());

    /// <summary>Sinks hear lines in the order in which they were added; one added twice hears them twice.</summary>
    public void AddLogDelegate(LogDelegate sink) => _sinks = [.. _sinks, sink];

    public void Debug(string message, string tag = "", Exception? exception = null) => Write(LogLevel.Debug, message, tag, exception);

    public void Info(string message, string tag = "", Exception? exception = null) => Write(LogLevel.Info, message, tag, exception);

    public void Warning(string message, string tag = "", Exception? exception = null) => Write(LogLevel.Warning, message, tag, exception);

    public void Error(string message, string tag = "", Exception? exception = null) => Write(LogLevel.Error, message, tag, exception);

    void Write(int level, string message, string tag, Exception? exception)
    {
        foreach (var sink in _sinks)
            sink(level, message, tag, exception, null);
    }
}

/// <summary>The log that plugin fronts write to. The short forms' last flag is accepted and has no effect.</summary>
public static class Log
{
    public static void Debug(string message, string tag = "", Exception? exception = null) => Logger.Instance.Debug(message, tag, exception);

    public static void Warning(string message, string tag = "", Exception? exception = null) => Logger.Instance.Warning(message, tag, exception);

    public static void Error(string message, string tag = "", Exception? exception = null) => Logger.Instance.Error(message, tag, exception);

    public static void D(string message, string tag = "", Exception? exception = null, bool syncFirebase = false) => Logger.Instance.Debug(message, tag, exception);

    public static void I(string message, string tag = "", Exception? exception = null, bool syncFirebase = false) => Logger.Instance.Info(message, tag, exception);

    public static void W(string message, string tag = "", Exception? exception = null, bool syncFirebase = false) => Logger.Instance.Warning(message, tag, exception);

    public static void E(string message, string tag = "", Exception? exception = null, bool syncFirebase = false) => Logger.Instance.Error(message, tag, exception);
}
