using Engine;

namespace Pelko.SDK.Norvex.Logger;

/// <summary>How lines are written to a named log.</summary>
public enum FormatterMode
{
    /// <summary>With the date and time in front.</summary>
    MAIN = 0,

    /// <summary>As they are.</summary>
    RAW = 1,
}

/// <summary>Keeps named logs in files of bounded size and number.</summary>
public interface IOfflineLogger
{
    bool CreateLogger(string logName, int fileSizeLimit, int fileRollTime, int fileCount, bool echo, FormatterMode formatter);

    bool LogMessage(string logName, string message);

    string GetLogRootDir();
}

/// <summary>Named logs in files that survive the program. Bad arguments are warned of and answered false, never thrown.</summary>
/// <remarks>The SDK's log writes to these files, so what is wrong with them is told to the engine's.</remarks>
public static class OfflineLog
{
    const int DefaultFileSize = 10485760;
    const int DefaultFileCount = 7;
    const int RollTime = 7;

    static readonly Static<IOfflineLogger> _current = new();

    static IOfflineLogger Platform =>
        _current.GetOrMake(() => new RollingFileLogger(Path.Combine(Folders.Current.Persistent, "logs")));

    /// <param name="fileSizeLimit">Bytes per file.</param>
    /// <param name="echo">Whether each line also goes to the console.</param>
    /// <returns>False when the log can't be written.</returns>
    public static bool CreateLogger(string logName, int fileSizeLimit, int fileRollTime, int fileCount, bool echo, FormatterMode formatter)
    {
        if (string.IsNullOrEmpty(logName))
            return Refuse("Log name cannot be null or empty");
        if (fileSizeLimit <= 0)
        {
            EngineLog.Warning($"Invalid file size limit: {fileSizeLimit}. Using default value.");
            fileSizeLimit = DefaultFileSize;
        }
        if (fileCount <= 0)
        {
            EngineLog.Warning($"Invalid file count: {fileCount}. Using default value.");
            fileCount = DefaultFileCount;
        }
        if (fileRollTime != RollTime)
            EngineLog.Warning("fileRollTime parameter is ignored on Android platform");
        return Platform.CreateLogger(logName, fileSizeLimit, fileRollTime, fileCount, echo, formatter);
    }

    public static bool LogMessage(string logName, string message)
    {
        if (string.IsNullOrEmpty(logName))
            return Refuse("Log name cannot be null or empty");
        if (string.IsNullOrEmpty(message))
            return Refuse("Message cannot be null or empty");
        return Platform.LogMessage(logName, Secrets.HideHome(message));
    }

    /// <summary>The folder that holds all logs, to be packed and sent; empty when there is none.</summary>
    public static string GetLogRootDir()
    {
        string root = Platform.GetLogRootDir();
        if (string.IsNullOrEmpty(root))
            EngineLog.Warning("Failed to retrieve log root directory. Returning empty string.");
        return root;
    }

    static bool Refuse(string warning)
    {
        EngineLog.Warning(warning);
        return false;
    }
}
