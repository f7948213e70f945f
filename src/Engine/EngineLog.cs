using System.Text;

namespace Engine;

public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,
}

/// <summary>Where every log line of the program ends up. Lines go to whoever listens, and the worst of them to the console.</summary>
public static class EngineLog
{
    /// <summary>Hears each line on the thread that wrote it. Must not write to the log itself.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Lines from this level on are printed, null prints none. Whoever listens hears all the same.</summary>
    public static LogLevel? Printed { get; set; } = LogLevel.Error;

    public static void Debug(string line) => Write(LogLevel.Debug, line);

    public static void Info(string line) => Write(LogLevel.Info, line);

    public static void Warning(string line) => Write(LogLevel.Warning, line);

    public static void Error(string line) => Write(LogLevel.Error, line);

    /// <summary>Logs a failure with its stack as an error.</summary>
    public static void Exception(Exception failure, string? where = null) =>
        Write(LogLevel.Error, where is null ? failure.ToString() : $"{where}: {failure}");

    public static void Write(LogLevel level, string line)
    {
        Print(level, line);
        try
        {
            Written?.Invoke(level, line);
        }
        catch (Exception failure)
        {
            Print(LogLevel.Error, failure.ToString());
        }
    }

    /// <summary>A console that is full, or gone with its window, takes no more lines; the game goes on.</summary>
    static void Print(LogLevel level, string line)
    {
        if (!(level >= Printed))
            return;
        try
        {
            var output = level >= LogLevel.Warning ? Terminal.Error : Terminal.Out;
            output.WriteLine(line);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
        }
    }

    /// <summary>The console, opened by the first line. Left to itself, Windows prints what it can't write in an old code page as "?".</summary>
    static class Terminal
    {
        static Terminal()
        {
            try
            {
                if (OperatingSystem.IsWindows())
                    Console.OutputEncoding = Encoding.UTF8;
            }
            catch (IOException)
            {
                // There is no console, or one that keeps its own.
            }
        }

        public static TextWriter Out => Console.Out;

        public static TextWriter Error => Console.Error;
    }
}
