namespace Pelko;

/// <summary>Moves and deletes closed databases together with the side files that belong to them.</summary>
public static class DatabaseFiles
{
    static readonly string[] _suffixes = ["", "-wal", "-shm", "-journal"];

    /// <summary>Moves a closed database's files to a new name beside the old one, so that nothing is lost.</summary>
    /// <returns>The new path.</returns>
    public static string SetAside(string path, string reason)
    {
        string stamp = FormattableString.Invariant($"{reason}-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}");
        string kept = Path.ChangeExtension(path, stamp + Path.GetExtension(path));
        Move(path, kept);
        return kept;
    }

    /// <summary>Moves a closed database's files, in place of those there.</summary>
    public static void Move(string path, string target)
    {
        Delete(target);
        foreach (string suffix in _suffixes)
        {
            if (File.Exists(path + suffix))
                File.Move(path + suffix, target + suffix);
        }
    }

    /// <summary>Deletes a closed database with its side files.</summary>
    public static void Delete(string path)
    {
        foreach (string suffix in _suffixes)
            File.Delete(path + suffix);
    }
}
