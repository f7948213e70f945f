namespace Engine;

/// <summary>Files that are whole at any moment, whenever the process or the machine dies.</summary>
public static class SafeFile
{
    const string Former = ".former", Unfinished = ".new", Damaged = ".damaged";

    /// <summary>Writes beside the file, waits for the disk, and then puts the new one in its place; the one before is kept.</summary>
    /// <exception cref="IOException">The file is as it was.</exception>
    public static void Write(string file, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file + Unfinished, bytes);
        if (File.Exists(file))
        {
            WaitForDisk(file + Unfinished);
            File.Replace(file + Unfinished, file, file + Former);
        }
        else
        {
            Replace(file, file + Unfinished);
        }
    }

    /// <summary>Puts a finished file that lies beside another in its place, once the disk has it all. Nothing is kept of the one before.</summary>
    public static void Replace(string file, string finished)
    {
        WaitForDisk(finished);
        File.Move(finished, file, overwrite: true);
    }

    /// <summary>
    /// Reads the file, or the one before when it is missing or <paramref name="read"/> finds it damaged. The damage is logged, and the file
    /// set aside, so that the next one to be written leaves the good one alone.
    /// </summary>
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
                if (fault is FormatException && candidate == file)
                    SetAside(file);
            }
        }
        return null;
    }

    static void SetAside(string file)
    {
        try
        {
            File.Move(file, file + Damaged, overwrite: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"{file} can't be set aside: {fault.Message}");
        }
    }

    static void WaitForDisk(string file)
    {
        using var stream = File.Open(file, FileMode.Open);
        stream.Flush(flushToDisk: true);
    }
}
