namespace Pelko;

/// <summary>Moves and deletes closed databases together with the side files that belong to them.</summary>
public static class DatabaseFiles
{
    static readonly string[] _sideFiles = ["-wal", "-shm", "-journal"];

    /// <summary>Moves a closed database's files to a new name beside the old one, so that nothing is lost.</summary>
    /// <returns>The new path.</returns>
    public static string SetAside(string path, string reason)
    {
        string kept = MoveSideFiles(path, reason);
        File.Move(path, kept);
        return kept;
    }

    /// <summary>
    /// Sets a closed database aside and puts a finished one, which must have no side files, in its place. There is one at any moment,
    /// whenever the program dies.
    /// </summary>
    /// <returns>The new path of the former one.</returns>
    public static string Replace(string path, string finished, string reason)
    {
        string kept = MoveSideFiles(path, reason);
        File.Replace(finished, path, kept);
        return kept;
    }

    /// <summary>Deletes a closed database with its side files.</summary>
    public static void Delete(string path)
    {
        File.Delete(path);
        foreach (string suffix in _sideFiles)
            File.Delete(path + suffix);
    }

    /// <returns>The new name for the database itself.</returns>
    static string MoveSideFiles(string path, string reason)
    {
        string stamp = FormattableString.Invariant($"{reason}-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}");
        string kept = Path.ChangeExtension(path, stamp + Path.GetExtension(path));
        foreach (string suffix in _sideFiles)
        {
            if (File.Exists(path + suffix))
                File.Move(path + suffix, kept + suffix);
        }
        return kept;
    }
}
