namespace Engine;

/// <summary>Files that are whole at any moment, whenever the process or the machine dies.</summary>
public static class SafeFile
{
    const string Former = ".former", Unfinished = ".new";

    /// <summary>Writes beside the file, waits for the disk, and then puts the new one in its place; the one before is kept.</summary>
    /// <exception cref="IOException">The file is as it was.</exception>
    public static void Write(string file, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using (var stream = new FileStream(file + Unfinished, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(true);
        }
        if (File.Exists(file))
            File.Replace(file + Unfinished, file, file + Former);
        else
            File.Move(file + Unfinished, file);
    }

    /// <summary>Reads the file, or the one before when it is missing or <paramref name="read"/> finds it damaged. The damage is logged.</summary>
    /// <param name="read">Throws <see cref="FormatException"/> for damaged content.</param>
    /// <returns>Null when there is neither.</returns>
    public static T? Read<T>(string file, Func<byte[], T> read) where T : class
    {
        foreach (var candidate in new[] { file, file + Former })
        {
            try
            {
                if (File.Exists(candidate))
                    return read(File.ReadAllBytes(candidate));
            }
            catch (Exception fault) when (fault is FormatException or IOException or UnauthorizedAccessException)
            {
                EngineLog.Error($"{candidate} can't be used: {fault.Message}");
            }
        }
        return null;
    }
}
