using System.Globalization;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>How the machine and the program stand at one moment, with memory in MB. What is not known is -1.</summary>
/// <param name="Threads">Of this program.</param>
/// <param name="Available">What the machine has left.</param>
/// <param name="Heap">The managed part of the program's memory.</param>
/// <param name="Engine">All of the program's memory.</param>
public readonly record struct MachineFigures(long Threads, long Available, long Heap, long Engine)
{
    /// <summary>Reads files of the system, so it is not for the main thread.</summary>
    public static MachineFigures Read() => new(
        ReadFile("/proc/self/status", "Threads:"), ReadFile("/proc/meminfo", "MemAvailable:") is > 0 and var kilobytes ? kilobytes / 1024 : -1,
        RuntimeInfo.ManagedHeapMemory, RuntimeInfo.EngineAllocatedMemory);

    /// <summary>The whole number that follows a label, 0 where none does, -1 without the label.</summary>
    public static long Find(string text, string label)
    {
        int start = text.IndexOf(label, StringComparison.Ordinal);
        if (start < 0)
            return -1;
        var number = text.AsSpan(start + label.Length).TrimStart(" \t");
        int length = number.IndexOfAnyExceptInRange('0', '9');
        return long.TryParse(length < 0 ? number : number[..length], NumberStyles.None, CultureInfo.InvariantCulture, out long found) ? found : 0;
    }

    /// <summary>Only Linux keeps its figures in such files.</summary>
    static long ReadFile(string path, string label)
    {
        if (!OperatingSystem.IsLinux())
            return -1;
        try
        {
            return Find(File.ReadAllText(path), label);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.W($"[QxCrashReporter] read {path} failed: {fault.Message}");
            return -1;
        }
    }
}
